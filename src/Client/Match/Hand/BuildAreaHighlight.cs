/*
 * Tints the free cells of the selected player's build area with decal tiles. Events never paint by
 * themselves: they only set a dirty flag, and the next Tick repaints once, however many of them
 * came in between. Repaint walks the build area, skips blocked cells and lays one tile on each
 * cell that is left. Tiles are kept in a list that only grows, so a later repaint moves old tiles
 * before it makes new ones.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Art;
using Halden.Art.Effects;
using Halden.Combat.Biomes;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Hand;

/// <summary>Marks the free cells on which the player may build: brightly while a tower is selected, else faintly.</summary>
public sealed class BuildAreaHighlight : Component, ITickable
{
    const float resting = .22f;

    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDeckController deckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly MapController mapController = null!;

    readonly List<Visual> tiles = [];
    bool isValidGame, dirty;

    public void Tick()
    {
        if (dirty) Repaint();
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnGameInitialized>(OnGameInitialized);
        eventDispatcher.Subscribe<OnGameEnded>(OnGameEnded);
        eventDispatcher.Subscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Subscribe<OnEntityDestroyed>(OnEntityDestroyed);
        eventDispatcher.Subscribe<OnTowerBuildAreaChanged>(Change);
        eventDispatcher.Subscribe<OnSelectedSlotChanged>(Change);
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnGameInitialized>(OnGameInitialized);
        eventDispatcher.Unsubscribe<OnGameEnded>(OnGameEnded);
        eventDispatcher.Unsubscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Unsubscribe<OnEntityDestroyed>(OnEntityDestroyed);
        eventDispatcher.Unsubscribe<OnTowerBuildAreaChanged>(Change);
        eventDispatcher.Unsubscribe<OnSelectedSlotChanged>(Change);
    }

    /// <summary>
    /// Serves two events whose content does not matter here, since Repaint reads the whole state
    /// again.
    /// </summary>
    void Change() => dirty = true;

    void OnGameInitialized()
    {
        dirty = true;
        isValidGame = true;
    }

    void OnGameEnded() => isValidGame = false;
    /// <summary>
    /// The |= keeps a mark that is already set; with a plain = a unit created after a tower in the
    /// same frame would wipe out the pending repaint.
    /// </summary>
    void OnEntityCreated(OnEntityCreated ev) => dirty |= ev.Entity is ITower;
    void OnEntityDestroyed(OnEntityDestroyed ev) => dirty |= ev.Entity is ITower;

    void Repaint()
    {
        dirty = false;
        var player = deckController.SelectedPlayerId;
        if (!isValidGame || !gameService.HasGame || player == Constants.noPlayer) return; // A match that was left raises no OnGameEnded.
        var sideColor = Helper.GetColor(Helper.GetPlayerFaction(gameService, player), settings);
        float alpha = IsTowerSelected(player) ? 1 : resting;
        // A quarter of the way to white: a side colour of (0, .4, 1) becomes (.25, .55, 1).
        var look = new Appearance(Vector3.Lerp(sideColor, Vector3.One, .25f), alpha, Matter: Matter.Decal);
        int count = 0;
        foreach (var cell in mapController.GetBuildArea(player))
        {
            if (mapController.HasEntity(cell) || mapController.IsObstacle(cell) || mapController.IsPreviewAreaBlock(cell)) continue;
            // count is the number of tiles used so far. With 3 tiles in the list and 5 free cells,
            // new ones are made at counts 3 and 4.
            if (count == tiles.Count) tiles.Add(MakeTile());
            var tile = tiles[count++];
            tile.Object.Pose.Position = Map.CellToWorld(cell, Heights.Cell);
            tile.Look = look;
            tile.Object.Active = true;
        }
        // Tiles left over from a larger area are hidden, not destroyed. If all are in use the
        // range is empty.
        foreach (var tile in tiles[count..]) tile.Object.Active = false;
    }

    bool IsTowerSelected(PlayerId player)
    {
        // A selected bonus card goes before the card of the hand.
        var card = deckController.IsBonusCardSelected(player)
            ? deckController.GetBonusCard(player)
            : deckController.PeekFromHand(player, available: false, offset: -1);
        return card is { CardType: CardTypeEnum.Tower };
    }

    /// <summary>A biome may have a tile of its own.</summary>
    Visual MakeTile()
    {
        // Without a key the plain CellMark is used silently; a key that does not load is logged
        // first and then falls back to it too.
        string? key = biomeService.GetActiveBiome(gameService.GameMode)?.Highlight;
        var tile = string.IsNullOrEmpty(key) ? null : Assetry.LoadAssetSync<Visual>(key);
        if (tile == null && !string.IsNullOrEmpty(key)) EngineConsole.LogError($"Failed to load highlight tile {key}");
        tile ??= new CellMark();
        Object.Add(tile.Object);
        return tile;
    }
}
