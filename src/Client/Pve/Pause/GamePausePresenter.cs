/*
 * Holds the match while the pause menu is shown and gathers the fallen camps for its row of cards.
 * From Initialize to Dispose, OnPlayerDeckChanged notes camps that fall during play. OnShow merges
 * these through GetModels with those of the region and of the saved match, and AssignSlots gives
 * each its place. What OnShow sets on the top bar, the pause and the mascot, OnHide takes back.
 * Leaving also ends the game through gameController.
 */
using Engine;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Halden.Pve.Battle;
using Halden.Scenarios.Mascot;
using Halden.Ui;
using Quillfen.Stratum.Logging;

namespace Halden.Pve.Pause;

/// <summary>
/// Stops a survival match, here and on the server. From it the player goes on, or leaves the match for later.
/// </summary>
public sealed class GamePausePresenter : BasePresenter<GamePauseView>
{
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapService mapService = null!;
    [ZInject] readonly MascotPresenter mascotPresenter = null!;
    [ZInject] readonly MatchPause matchPause = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly SurvivalGamePresenter survivalGamePresenter = null!;

    /// <summary>The camps that have fallen since the server last told of them, by their cells.</summary>
    readonly Dictionary<int, CardId> openCardsInCurrentSession = [];

    /// <summary>
    /// Null until the menu is first shown, then kept, so that a camp has the same place at later
    /// pauses.
    /// </summary>
    Dictionary<int, int>? tileToIndexMap;

    public override UILayerEnum Layer => UILayerEnum.Foreground;
    protected override string Key => settings.pause;

    /// <summary>
    /// Needs a current game and a region known to pveService; neither is checked for null here.
    /// </summary>
    PveRegionModel Region => pveService.GetRegion(gameService.CurrentGame!.RegionId)!;

    /// <summary>Gives each camp a place that its cell decides, so that the row does not tell in which order they lie.</summary>
    public static Dictionary<int, int> AssignSlots(int[] tiles, int maxCamps)
    {
        Dictionary<int, int> slots = [];
        foreach (int tile in tiles)
        {
            // Below this limit at least one slot is free, so the search further down comes to an
            // end. With maxCamps 0 the loop stops here, before the division by it.
            if (slots.Count >= maxCamps)
            {
                EngineConsole.LogError("[GamePausePresenter] Camps tiles more then max camps!");
                break;
            }
            // A taken slot passes the camp on to the next free one, round the end if need be. With
            // maxCamps 4, tiles 9, 13 and 6 start at 1, 1 and 2 and get 1, 2 and 3. The order of
            // the tiles thus matters when they collide.
            int slot = tile % maxCamps;
            while (slots.ContainsValue(slot)) slot = (slot + 1) % maxCamps;
            slots[tile] = slot;
        }
        return slots;
    }

    public override void Initialize()
    {
        // Subscribed here and not in OnShow, because camps fall while the menu is closed.
        eventDispatcher.Subscribe<OnPlayerDeckChanged>(OnPlayerDeckChanged);
        base.Initialize();
    }

    public override void Dispose()
    {
        eventDispatcher.Unsubscribe<OnPlayerDeckChanged>(OnPlayerDeckChanged);
        base.Dispose();
    }

    protected override void OnShow()
    {
        survivalGamePresenter.SetTopBarLayer(DrawOrder.Foreground);
        // The hold is taken in the name of this presenter, and OnHide has to release it with the
        // same object.
        matchPause.Hold(this, isLocal: false);
        mascotPresenter.IsLow = true;
        view!.onResumeGame += OnResumeGame;
        view.onLeaveGame += OnLeaveGame;

        var region = Region;
        var models = GetModels(region);
        view.ApplyCards(region, models);
        view.ApplyForts(models.Count(model => model != null));
    }

    protected override void OnHide()
    {
        survivalGamePresenter.ResetTopBarLayer();
        view!.onResumeGame -= OnResumeGame;
        view.onLeaveGame -= OnLeaveGame;
        matchPause.Release(this);
        mascotPresenter.IsLow = false;
    }

    void OnResumeGame() => CloseWindow();

    void OnLeaveGame()
    {
        if (!gameService.IsValidGame) return;
        // Comes before CloseWindow, whose OnHide releases the hold, so the pause is abandoned
        // while it is still held.
        matchPause.Abandon();
        CloseWindow();
        gameController.ForceEndGame();
    }

    PauseCardModel?[] GetModels(PveRegionModel region)
    {
        tileToIndexMap ??= AssignSlots(mapService.GetCampsTiles(region.MapId), region.MaxCamps);
        // Keyed by cell, so a camp found in several sources appears once and the last one written
        // wins: the region's record, then the saved match, then this session. The latter two count
        // as new.
        SortedDictionary<int, PauseCardModel> fallen = [];
        foreach (var (tile, card) in region.DefeatedCamps) fallen[tile] = new(card, IsOpened: true, IsNew: false);
        foreach (var (tile, card) in pveService.GetOpenCardsInSavedMatch().Concat(openCardsInCurrentSession))
            fallen[tile] = new(card, IsOpened: true, IsNew: true);

        // Places that stay null are camps still standing, and OnShow leaves them out of its count.
        // A cell without a usable slot is logged and skipped, and the others are still shown.
        var models = new PauseCardModel?[region.MaxCamps];
        foreach (var (tile, model) in fallen)
            if (!tileToIndexMap.TryGetValue(tile, out int slot))
                EngineConsole.LogError($"[GamePausePresenter] Can't find index for tile {tile}!");
            else if (slot >= models.Length) EngineConsole.LogError($"[GamePausePresenter] Wrong index {slot}!");
            else models[slot] = model;
        return models;
    }

    /// <summary>
    /// A bonus card tells which camp has fallen. That of a resumed match has no source: the saved match knows its camp.
    /// </summary>
    void OnPlayerDeckChanged()
    {
        if (gameService.GameMode != GameModeEnum.PvE) return;
        var source = gameDeckController.GetBonusCardSourceEntityId(gameService.PlayerId);
        if (gameDeckController.GetBonusCard(gameService.PlayerId) is not { } card || source == default) return;
        if (entityService.GetEntity(source) is not { } fort)
        {
            EngineConsole.LogError($"Can't find entity with id {source}");
            return;
        }
        // The cell index is the key that the region and the saved match use as well, so the three
        // can be compared.
        int tile = Map.WorldToIndex(fort.GetLastPosition());
        // Without this test, a camp from the region's record would be noted again and GetModels
        // would show it as new.
        bool isKnown = Region.DefeatedCamps.ContainsKey(tile) || pveService.HasOpenCardInSavedMatch(tile);
        if (!isKnown) openCardsInCurrentSession[tile] = card.Id;
    }
}
