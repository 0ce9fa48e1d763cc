/*
 * Builds one league's part of the road and fills it from a league model. ApplyLeague clears the
 * header, makes or reuses a view for each step, rebuilds the unlocks if their number does not
 * match, and loads the artwork last. Step views, kept by id, and unlock views outlive ClearLeague,
 * which makes it cheap to apply the same league again. GetRewards, HasUnclaimedReward and
 * GetTarget read the step views as the last application left them.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Arenas;
using Halden.Combat.Biomes;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Progression.Leagues;
using Halden.Services.Localization;
using Halden.Ui.Artwork;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>A league's part of the road, from below: what it brings, its name, its trophy, its steps.</summary>
[Template("league")]
public sealed class PvpRoadLeagueView : Widget
{
    static readonly Sprite[] decorSprites = [new Landscape("forest"), new Landscape("playroom"), new Landscape("orchard")];

    [ZInject] readonly ArenaService arenaService = null!;
    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly LeagueService leagueService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PvpRoadFactory factory = null!;
    readonly UnlockSection cards = new("trophyroad_new_card"), arenas = new("trophyroad_new_arena");
    readonly UnlockSection biomes = new("trophyroad_new_biome"), modes = new("trophyroad_new_mode");
    readonly Stack rewardsContainer = Column(0), unlocksContainer = Row(12);
    readonly Image topLine = Stone(), botLine = Stone();
    readonly Image preview = new() { CatchesTaps = false }, flagImage = new(), emblem = new();
    readonly Text titleLabel = Title("", 50);
    /// <summary>
    /// Holds the steps from the lowest up. They are added in the model's order because the
    /// factory's tasks are already finished when awaited; GetRewards and HasUnclaimedReward rely on
    /// that order.
    /// </summary>
    readonly OrderedDictionary<string, PvpRoadLeagueRewardView> rewardViews = [];
    /// <summary>
    /// The unlock items that were really made. Their number is compared with the model's to tell
    /// whether they can stay.
    /// </summary>
    readonly List<SceneObject> views = [];
    LeagueModel? currentLeague;
    PvpRoadLeagueInfoModel? currentModel;

    public string? LeagueId => currentLeague?.Id;
    public bool IsTopLeague => currentLeague is { IsTopLeague: true };

    /// <summary>What its last step requires.</summary>
    public int MaxReqExp { get; private set; }

    /// <param name="reachedExp">The player's best rating.</param>
    public async Task ApplyLeague(int reachedExp, PvpRoadLeagueInfoModel league, CancellationToken cancellationToken)
    {
        var token = this.GetTokenWithDestroy(cancellationToken);
        // Also removes the old preview, which would otherwise stay for a league that has none.
        ClearLeague();
        currentModel = league;
        currentLeague = leagueService.GetLeague(league.LeagueId)!;
        Object.Name = $"league_{league.LeagueId}";
        titleLabel.Value = localizationService.LocalizedOrKey(currentLeague.Name);
        flagImage.Sprite = Ribbon(currentLeague.IsTopLeague);
        // Takes the last step for the highest: steps at 100, 200 and 300 give 300. A league
        // without steps falls back on its own rating limit.
        MaxReqExp = league.Rewards.Values.LastOrDefault()?.ReqExp ?? currentLeague.RequiredMaxRating;

        // WhenAll returns the views in the order of the steps, whichever is ready first, and the
        // loop below needs that: moving steps 1, 2 and 3 to index 0 in turn leaves 3, 2, 1 from
        // the top.
        var steps = await Task.WhenAll(league.Rewards.Select(
            (step, index) => CreateRewardView(league.LeagueId, step.Key, step.Value, reachedExp, index, token)));
        // The road leads upwards, a column downwards.
        foreach (var step in steps) step.Object.Index = 0;

        // An equal number counts as the same unlocks, which then stay. If one of three was
        // skipped, 3 differs from 2 and they are built again at the next application. An empty
        // list always goes through the rebuild, which hides the container.
        if (league.BaseRewards.Length == 0 || league.BaseRewards.Length != views.Count) await RebuildUnlocks(league.BaseRewards, token);
        emblem.Sprite = await Assetry.LoadAssetAsync<Sprite>(currentLeague.Icon, token);
        if (league.Preview != null) preview.Sprite = await Assetry.LoadAssetAsync<Sprite>(league.Preview, token);
    }

    /// <summary>Steps and unlocks stay for the next application.</summary>
    public void ClearLeague()
    {
        currentLeague = null;
        currentModel = null;
        preview.Sprite = null;
        titleLabel.Value = "";
    }

    /// <summary>The marks of the rating bar, from below: the league's own, then one for each step.</summary>
    public IEnumerable<(int Rating, RectTransform Anchor)> GetRewards()
    {
        // After ClearLeague the league's own mark is missing, while the kept steps are still
        // returned.
        if (currentModel != null) yield return (currentModel.ReqExp, flagImage.Rect);
        foreach (var step in rewardViews.Values) yield return (step.ReqExp, step.Rect);
    }

    /// <summary>
    /// Finds the lowest step that can be claimed. The position is zero when there is none, so look
    /// at the result first.
    /// </summary>
    public bool HasUnclaimedReward(out Vector2 worldPos)
    {
        var step = rewardViews.Values.FirstOrDefault(step => step.HasUnclaimedReward());
        worldPos = step?.GetClaimPosition() ?? Vector2.Zero;
        return step != null;
    }

    /// <summary>The take button of a step.</summary>
    public RectTransform? GetTarget(string stepId) => rewardViews.GetValueOrDefault(stepId)?.currentButtonRect;

    /// <summary>
    /// Hides only the stone. The row around it keeps its fixed height, so the spacing of the road
    /// does not change.
    /// </summary>
    public void DisableTopLine() => topLine.Object.Active = false;
    public void DisableBottomLine() => botLine.Object.Active = false;

    protected override Component Build()
    {
        // The trophy's light reaches the first step, and has to lie below it.
        var steps = Layers(Shine(400, tile: 170).Pin(.5f, 0, 0, -225), rewardsContainer.Grow());
        var trophy = Layers(preview.Size(390, 390).Pin(.5f, .5f, 0, -26)).Height(390);
        var name = Row(14, emblem.Size(76, 76), titleLabel).Fill(new Edges(80, 0, 80, 0));
        flagImage.With(name).Size(820, 108);
        unlocksContainer.With(cards, arenas, biomes, modes).Pad(20, 30, 20, 22).On(Plate(.85f)).Width(790);
        var stoneAbove = Layers(topLine.Pin(.5f, 1, 0, -8)).Height(70);
        var stoneBelow = Layers(botLine.Pin(.5f, 0, 0, 54)).Height(104);
        return Column(0, stoneAbove, steps, trophy, flagImage, Layers().Height(32), unlocksContainer, stoneBelow);
    }

    protected override void Created() => Object.Add(new Culled(140));

    /// <param name="count">The step's place in its league.</param>
    async Task<PvpRoadLeagueRewardView> CreateRewardView(
        string leagueId, string stepId, PvpRoadLeagueInfoModel.Reward reward, int reachedExp, int count, CancellationToken token)
    {
        // A step seen before keeps its view and only gets new data. A new view is stored after its
        // creation has succeeded, so a cancelled one leaves no entry.
        if (!rewardViews.TryGetValue(stepId, out var view))
        {
            view = await factory.CreateRewardView(rewardsContainer.Object, token);
            rewardViews.Add(stepId, view);
        }
        // Scenery repeats after three steps and sides alternate, with even places on the right.
        // Place 4 gets decorSprites[4 % 3], the playroom, and the right side; place 5 gets the
        // orchard and the left.
        var decor = decorSprites[count % decorSprites.Length];
        await view.ApplyRewards(leagueId, stepId, reachedExp, reward.ReqExp, reward.Taken, reward.Items, count % 2 == 0, decor, token);
        return view;
    }

    async Task RebuildUnlocks(ItemData[] unlocks, CancellationToken token)
    {
        foreach (var section in (UnlockSection[])[cards, arenas, biomes, modes]) section.Clear();
        // Emptied before anything is awaited: if the rebuild is cancelled halfway, the number
        // stays 0 and the next application starts it again.
        views.Clear();
        // An earlier application without unlocks may have hidden the container; the count at the
        // end decides anew.
        unlocksContainer.Object.Active = true;
        var made = await Task.WhenAll(unlocks.Select(unlock => unlock.type switch
        {
            RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock => ApplyCardReward(unlock, token),
            RewardTypeEnum.ArenaUnlock => ApplyArenaReward(unlock, token),
            RewardTypeEnum.BiomeUnlock => ApplyBiomeReward(unlock, token),
            RewardTypeEnum.GameMetaUnlock => ApplyModeReward(unlock, token),
            _ => Task.FromResult(Skip($"Unknown reward: {unlock.type}")),
        }));
        // Skipped unlocks come back as null and OfType drops them, so one unknown item does not
        // keep the others from being shown.
        views.AddRange(made.OfType<SceneObject>());
        unlocksContainer.Object.Active = views.Count > 0;
    }

    async Task<SceneObject?> ApplyCardReward(ItemData reward, CancellationToken token)
    {
        var view = await factory.CreateCardView(cards.Open(), token);
        await view.ApplyCard(cardService.GetCardSync(new(reward.item))!, token);
        return view.Object;
    }

    async Task<SceneObject?> ApplyArenaReward(ItemData reward, CancellationToken token)
    {
        // Checked before arenas.Open(), so an arena that is not found does not open its section.
        if (arenaService.GetArena(reward.item ?? "") is not { } arena) return Skip($"Arena '{reward.item}' not found");
        var view = await factory.CreateArenaView(arenas.Open(), token);
        await view.ApplyArena(arena, token);
        // The captioned item is returned, not the bare view, since the item is what lies in the
        // section.
        return AddCaption(view, $"map_{arena.ArenaId}");
    }

    async Task<SceneObject?> ApplyBiomeReward(ItemData reward, CancellationToken token)
    {
        if (biomeService.GetBiome(reward.item) is not { } biome) return Skip($"Biome '{reward.item}' not found");
        var view = await factory.CreateBiomeView(biomes.Open(), token);
        await view.ApplyBiome(biome, token);
        return AddCaption(view, biome.GetLocalizationKey());
    }

    async Task<SceneObject?> ApplyModeReward(ItemData reward, CancellationToken token)
    {
        var view = await factory.CreateModeView(modes.Open(), token);
        await view.ApplyMode(reward, token);
        return view.Object;
    }

    static SceneObject AddCaption(Component view, string nameKey)
    {
        // Read before Captioned puts the view into a new item, for the view's parent is then no
        // longer the section.
        var section = view.Object.Parent!;
        var item = UnlockSection.Captioned(view, Small(nameKey, Colors.Cream)).Object;
        section.Add(item);
        return item;
    }

    static SceneObject? Skip(string reason)
    {
        EngineConsole.LogError($"Failed to show reward: {reason}");
        return null;
    }
}
