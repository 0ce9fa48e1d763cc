/*
 * Plays the end of a match as one chain of awaited steps in ApplyGameResult: the "game over"
 * label, the players' panels, the flags, the result with its light, then the rewards one by one.
 * Prepare first puts all parts back to their hidden state, and the later steps rely on the Group
 * components that it adds. Skippable keeps the running tween in currentSkipSequence, where Click
 * can complete it. The button to leave appears last, also when a step fails or is cancelled.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Match.Battle;
using Halden.Services.Localization;
using Halden.Shops.SlotMachine;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Results;

/// <summary>The end of every match but those of the survival mode.</summary>
[Template("leave_game")]
public sealed class GameResultsView : GameOverView, IClickable
{
    const float endGameLabelFadeTime = .2f, endGameLabelLifeTime = 1, fadeTime = .2f;
    const float panelsShowTime = 1, resultLabelShowTime = .2f, gradientShowTime = .6f, buttonShowTime = .2f;

    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly SlotsService slotsService = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;

    readonly Stack background = Layers(), endGameLabelContainer = Layers(), resultContainer = Layers(), pvpShopExpContainer;
    readonly Stack players = Column(24), changes = Column(24);
    readonly Image victoryLight = Shine(1000), dullLight = Shine(1000, SKColors.White), nexus = Illustration("art/nexus", 400);
    readonly Text resultLabel = Display(""), pvpShopExpLabel = Label("", 34, Colors.Growth);
    readonly Text equalFlagsLabel = Sentence("results_equal_flags", 32);
    readonly NexusFlags playerFlags = new(), enemyFlags = new();
    readonly PlayerPanel playerContainer, enemyContainer;
    readonly RatingChangeView playerRatingContainer = new();
    readonly Sparks winSparks = new(80);
    /// <summary>
    /// Lose and Draw share one picture, so Prepare may switch it off twice, and ShowResult looks
    /// for the entry of the result to find its tint.
    /// </summary>
    readonly StateObject[] states;
    /// <summary>
    /// What a click may complete; null while no skippable step is being awaited.
    /// </summary>
    Tween? currentSkipSequence;

    /// <summary>A picture that is seen with one result; it may be listed for several, each time with a tint of its own.</summary>
    public sealed record StateObject(GameResultEnum State, Image Graphic)
    {
        public SKColor Color { get; init; } = SKColors.White;
    }

    public GameResultsView()
    {
        // Set here and not at the fields, because a field initializer cannot use other instance
        // fields.
        states =
        [
            new(GameResultEnum.Win, victoryLight),
            new(GameResultEnum.Lose, dullLight) { Color = Colors.Line },
            new(GameResultEnum.Draw, dullLight) { Color = Colors.Line },
        ];
        playerContainer = new(SideTone.Player, playerFlags);
        enemyContainer = new(SideTone.Enemy, enemyFlags);
        pvpShopExpContainer = Row(12, Icon("level_star", 44), Sentence("results_duel_exp", 32), pvpShopExpLabel);
    }

    /// <summary>The match was decided by its time, not by a nexus that fell or a player who left.</summary>
    public bool IsTimeUp { get; set; }

    public override async Task ApplyGameResult(GameResultEnum result, int playerNexusState, int enemyNexusState, CancellationToken token)
    {
        token = this.GetTokenWithDestroy(token);
        Prepare(result);
        // Explains a win or a loss that the flags do not show: time ran out at 1 to 1, say, and
        // there is a winner all the same.
        equalFlagsLabel.Object.Active = IsTimeUp && result != GameResultEnum.Draw && playerNexusState == enemyNexusState;
        try
        {
            // Taken before the first wait, so the rewards are already out of the queue and with
            // the player if the animation is cancelled.
            var rewards = MatchRewards.Pull(rewardsController, userInventoryController);
            ShowPlayers(rewards);
            await ShowEnd(token);
            await Skippable(SlidePanels(), token);
            Fade(changes, 1, fadeTime); // Not before: the player's panel passes this place.
            // The states are crossed on purpose: a side's flags stand for the damage done to the
            // other's nexus. With the enemy's nexus at 2 and the player's at 1, the player's flags
            // get 2 and the enemy's 1.
            await Skippable(new Sequence(Object).Append(playerFlags.Show(enemyNexusState)).Join(enemyFlags.Show(playerNexusState)), token);
            ShowResult(result);
            await ShowRewards(rewards.Groups, token);
        }
        finally
        {
            // Whatever went wrong, the player must get away from here.
            if (!Object.IsDestroyed) ShowLeaveButton();
        }
    }

    public void Click(Pointer pointer)
    {
        if (currentSkipSequence is not { IsRunning: true } skipped) return;
        EngineConsole.Log("Skip animation...");
        // Cleared before it is completed, so a second click cannot complete the same tween again.
        // The label at the start and the rewards do not pass through Skippable, and clicks do
        // nothing there.
        currentSkipSequence = null;
        skipped.Complete();
    }

    protected override Component Build() =>
        Layers(
            background.With(Dusk(Hue.Home)).Fill(),
            Layers(
                victoryLight.Pin(.5f, 1, 0, -356), dullLight.Pin(.5f, 1, 0, -356),
                Column(24,
                    resultContainer.With(nexus.Pin(.5f, 1, 0, 106), winSparks.Size(500, 300).Pin(.5f, .5f), resultLabel.Fill()).Height(170),
                    players.With(Place(enemyContainer), Place(playerContainer)),
                    changes.With(equalFlagsLabel, playerRatingContainer, pvpShopExpContainer.Height(52)),
                    miniRewardsLabel, Layers(miniRewardsContainer.Pin(.5f, .5f)).Height(248),
                    Space(),
                    Row(0, leaveGameButton.Size(700, 172)))
                .Pad(64, 400, 64, 98).Fill(),
                endGameLabelContainer.With(Title("game_over", 84)).Pin(.5f, .5f)).OnStage());

    /// <summary>Keeps a panel's place in the layout while the panel slides in.</summary>
    static Stack Place(PlayerPanel panel) => Layers(panel.Fill()).Height(140);

    /// <summary>
    /// Undoes whatever an earlier result left in the view, such as the grey nexus, the lights, the
    /// flags and the reward tiles, before anything is shown.
    /// </summary>
    void Prepare(GameResultEnum result)
    {
        bool isWin = result == GameResultEnum.Win;
        string text = result switch { GameResultEnum.Win => "results_winner", GameResultEnum.Lose => "results_looser", _ => "results_draw" };
        resultLabel.Value = localizationService.LocalizedOrKey(text);
        resultLabel.Style = (isWin ? Display("") : DullDisplay("")).Style;
        leaveGameButton.Text = localizationService.LocalizedOrKey(isWin ? "results_btn_awesome" : "general_btn_continue");
        leaveGameButton.Glows = isWin;
        nexus.Filter = result == GameResultEnum.Lose ? Group.Grey : null;
        leaveGameButton.Object.Active = false;
        foreach (var state in states) state.Graphic.Object.Active = false;
        // Transparent, not inactive, so that the parts keep their places in the layout.
        Component[] parts = [endGameLabelContainer, background, resultContainer, players, changes];
        // The Group must exist from here on: Fade and SlidePanels fetch it without a check for
        // null.
        foreach (var part in parts) part.Object.GetOrAddComponent<Group>().Alpha = 0;
        playerFlags.Clear();
        enemyFlags.Clear();
        ResetRewardIcons();
    }

    void ShowPlayers(MatchRewards rewards)
    {
        playerContainer.Show(gameService.GetPlayer());
        enemyContainer.Show(gameService.GetEnemy());
        // Gains get their sign: 15 becomes "+15". The row is hidden at 0 and below.
        pvpShopExpLabel.Value = rewards.PvpShopExp.ToString("+0;-#");
        pvpShopExpContainer.Object.Active = rewards.PvpShopExp > 0;
        // Without a current game the pattern does not match, and the rating stays hidden.
        bool isRated = gameService is { GameMode: GameModeEnum.Default or GameModeEnum.Guild, CurrentGame.HasRating: true };
        playerRatingContainer.Object.Active = isRated;
        // A rating among the rewards goes first: 25 there is shown as 25. With none, the match's
        // own delta is taken, which can also be a loss such as -12.
        if (isRated) playerRatingContainer.Show(rewards.Rating > 0 ? rewards.Rating : gameService.PlayerRatingResultDelta);
    }

    async Task ShowEnd(CancellationToken token)
    {
        // About 1.2 seconds in all: .2 to fade in and 1 to be read.
        await new Sequence(Object).Append(Fade(endGameLabelContainer, 1, endGameLabelFadeTime)).Pause(endGameLabelLifeTime).ToFrameTask(token);
    }

    /// <summary>The ground covers the field, and the players' panels slide in from above and below.</summary>
    Sequence SlidePanels()
    {
        players.Object.Get<Group>()!.Alpha = 1;
        // The panels' places must be final before SlideIn reads them as the goals of the movement.
        Rect.LayoutNow();
        return new Sequence(Object)
            .Append(Fade(endGameLabelContainer, 0, endGameLabelFadeTime))
            .Join(Fade(background, .5f, fadeTime / 2))
            .Append(Fade(background, 1, fadeTime / 2))
            .Join(SlideIn(playerContainer.Rect, 0))
            .Join(SlideIn(enemyContainer.Rect, 1));
    }

    static Tween Fade(Component part, float alpha, float time) => part.Object.Get<Group>()!.FadeTo(alpha, time);

    /// <param name="edge">Of the window: 0 below, 1 above.</param>
    Tween SlideIn(RectTransform panel, int edge)
    {
        var place = panel.AnchoredPosition;
        float end = panel.ToLocal(edge == 0 ? Rect.Corner(0) : Rect.Corner(2)).Y;
        // Moves the panel just outside the window at once, before the tween starts. For a panel
        // 140 high with its origin in the middle, a lower edge at -600 gives -600 - 70 = -670, and
        // an upper edge at 500 gives 500 + 70 = 570.
        panel.AnchoredPosition = place + new Vector2(0, end + (edge - .5f) * panel.Size.Y);
        return panel.MoveTo(place, panelsShowTime).Ease(Ease.OutQuart);
    }

    async Task Skippable(Tween sequence, CancellationToken token)
    {
        currentSkipSequence = sequence;
        await sequence.ToFrameTask(token);
        currentSkipSequence = null;
    }

    void ShowResult(GameResultEnum result)
    {
        // None of these tweens is awaited, so the first reward can appear while the light still
        // spreads.
        Fade(resultContainer, 1, resultLabelShowTime);
        foreach (var state in states.Where(state => state.State == result)) Spread(state.Graphic, state.Color);
        if (result == GameResultEnum.Win) winSparks.Play();
    }

    static void Spread(Image light, SKColor color)
    {
        light.Object.Active = true;
        light.Color = color;
        light.Alpha = 0;
        light.Rect.Scale = new(.6f);
        light.FadeTo(1, gradientShowTime);
        light.Rect.ScaleTo(1, gradientShowTime);
    }

    async Task ShowRewards(ItemData[][] groups, CancellationToken token)
    {
        // All places are made before the first reward, so the row has its final scale from the
        // start and does not shrink with each tile.
        SetRewardsNum(groups.Length);
        for (int i = 0; i < groups.Length; i++)
            await AddMiniRewardIcon(groups[i], i, slotsService.IsSlotsUnlocked() && groups[i][0].sourceType == RewardSourceEnum.MatchBonus, token);
    }

    /// <summary>
    /// Runs from the finally block, so it must not depend on how far the animation has come.
    /// </summary>
    void ShowLeaveButton()
    {
        leaveGameButton.Object.Active = true;
        leaveGameButton.Rect.Scale = new(.7f);
        leaveGameButton.Rect.ScaleTo(1, buttonShowTime);
    }
}
