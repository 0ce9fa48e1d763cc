/*
 * Draws one step of the road and handles the clicks on it. ApplyRewards fills the view and can be
 * called again on the same one: it stores the ratings, sets the taken state, then loads the
 * picture. Whether the step is taken is kept nowhere but in the visible mark, which
 * HasUnclaimedReward reads together with the ratings. The take button only triggers an event, and
 * whoever handles it reports the outcome through SetTaken. A click on the prize opens a tooltip or
 * a popup, depending on the reward's type.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Cards.CardPopup;
using Halden.Cards.Chests;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Wallet;
using Halden.Services.Localization;
using Halden.Shops.PurchaseConfirm;
using Halden.Ui;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using Halden.Ui.Tooltips;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>A step of the road: its prize on one side, scenery on the other. It is grey until it is reached.</summary>
[Template("league_reward")]
public sealed class PvpRoadLeagueRewardView : Widget, ITickable
{
    const float height = 320, sideOffset = 230, takenOpacity = .55f;
    const float defaultTakeAnchorPos = -132, animTakeButtonDisplacement = 8;
    static readonly (float Lowest, float Highest) animTakeButtonSpeed = (1, 1.25f);

    [ZInject] readonly CardPopupPresenter cardPopupPresenter = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly ChestsService chestsService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly DefaultTooltipPool tooltipPool = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PurchaseConfirmPopupPresenter purchaseConfirmPopupPresenter = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly WalletController walletController = null!;
    readonly Image path = Picture(), decor = Picture(), pedestal = Picture(), rewardIcon = Picture();
    readonly Image shine = Shine(250, tile: 130), takenMarker = Node(76, Filling.Ready.Top, Filling.Ready.Bottom);
    readonly Stack rewardContainer = Layers();
    readonly BaseCardView cardView = new(160);
    readonly Text rewardLabel = Outlined("", 44);
    readonly DefaultButton rewardButton = new();
    readonly KitButton takeButton = new(Tone.Lime, "general_btn_take", 42);
    /// <summary>
    /// Drawn at random in Created, so that neighbouring buttons do not move in step.
    /// </summary>
    float takeButtonTimeOffset, takeButtonSpeed;
    Grayscaler grayscaler = null!;
    string leagueId = "", stepId = "";
    int exp;
    /// <summary>
    /// Set only once the picture has loaded. Until then a click on the prize finds null, or the
    /// reward of the application before.
    /// </summary>
    ItemData? currentReward;
    BaseTooltip? currentTooltip;

    public int ReqExp { get; private set; }
    public RectTransform currentButtonRect => takeButton.Rect;

    /// <summary>
    /// An equal rating is enough: 300 reaches a step that requires 300, 299 does not.
    /// </summary>
    bool IsReached => exp >= ReqExp;

    /// <param name="reachedExp">The player's best rating.</param>
    /// <param name="isRight">The side of the prize.</param>
    public async Task ApplyRewards(
        string leagueId, string stepId, int reachedExp, int reqExp, bool taken, ItemData[] rewards,
        bool isRight, Sprite decorSprite, CancellationToken cancellationToken)
    {
        Object.Name = $"step_{stepId}";
        this.leagueId = leagueId;
        this.stepId = stepId;
        // Both ratings must be in place before SetTaken and the greyscale below, which read
        // IsReached.
        exp = reachedExp;
        ReqExp = reqExp;
        // The view has room for one prize. Any other count is logged and ends the method before
        // the side, picture and button are touched.
        if (rewards is not [var reward])
        {
            EngineConsole.LogError($"Invalid count of rewards {rewards.Length}");
            return;
        }
        PlaceOnSide(isRight);
        SetTaken(taken);
        grayscaler.SetGrayscaleMode(!IsReached, true);
        decor.Sprite = decorSprite;
        rewardLabel.Value = "x" + GuiHelpers.ToNumberString(reward.count);
        await ShowReward(reward, this.GetTokenWithDestroy(cancellationToken));
        currentReward = reward;
    }

    /// <summary>
    /// The mark stands for "taken" here, so code that shows or hides it also changes what can be
    /// claimed.
    /// </summary>
    public bool HasUnclaimedReward() => IsReached && !takenMarker.Object.Active;

    public void SetTaken(bool taken)
    {
        takenMarker.Object.Active = taken;
        rewardIcon.Alpha = taken ? takenOpacity : 1;
        // The icon's opacity serves for the card too, as ShowReward lets at most one of them be
        // seen.
        cardView.SetOpacity(rewardIcon.Alpha);
        // The button needs both conditions: with a rating of 250 a step at 300 has neither mark
        // nor button, and at 300 it has the button until it is taken.
        SetExpanded(!taken && IsReached);
    }

    public void SetExpanded(bool expanded)
    {
        // Button, light and pedestal change together, so that a lit step is one with a button.
        takeButton.Object.Active = expanded;
        shine.Object.Active = expanded;
        pedestal.Sprite = Pedestal(isLit: expanded);
    }

    /// <summary>
    /// Measured at the container, which stays in place when the take button is hidden after a
    /// claim.
    /// </summary>
    public Vector2 GetClaimPosition() => rewardContainer.Rect.Position;

    /// <summary>Stamps the mark on the prize that was just taken.</summary>
    public void Celebrate()
    {
        var sparks = new Sparks(28).Size(360, 360).Pin(.5f, .5f, 0, 60);
        rewardContainer.With(sparks);
        sparks.Play();
        // The mark starts at three times its size and shrinks to 1, where OutBack overshoots a
        // little before it settles. The sparks are destroyed after 0.35 + 1.2 = 1.55, counted in
        // unscaled time.
        takenMarker.Rect.Scale = new(3);
        new Sequence(Object)
            .Append(takenMarker.Rect.ScaleTo(1, .35f).Ease(Ease.OutBack))
            .Pause(1.2f)
            .Append(sparks.Object.Destroy)
            .Follow(Timing.Unscaled);
    }

    /// <summary>
    /// The view passes itself along, so the handler can change this very step without looking it
    /// up.
    /// </summary>
    public void OnTakeClick() => eventDispatcher.Trigger(new OnTrophyRoadClaimReward(this, leagueId, stepId));

    public void OnRewardClick()
    {
        // Gives back the tooltip of an earlier click first, so the view holds one at most.
        CloseTooltip();
        // With no reward yet, or one of another type, no case matches and the click has no effect
        // beyond closing the tooltip.
        switch (currentReward?.type)
        {
            case RewardTypeEnum.Currency:
                string description = walletController.GetCurrencyDescriptionKey(currentReward.currencyItem) ?? "";
                currentTooltip = tooltipPool.Spawn(rewardButton.Rect, localizationService.LocalizedOrKey(description));
                currentTooltip.OnClose += OnCloseTooltip;
                break;
            case RewardTypeEnum.Chest:
                var chest = chestsService.GetChest(currentReward.item!)!;
                purchaseConfirmPopupPresenter
                    .LoadAndShowWindow(chest.ChestId, chest.Name!, chest.Icon!, [chest.ToItemData()], Object.Life).Forget();
                break;
            case RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock:
                cardPopupPresenter.LoadAndShowWindow(CardOf(currentReward), interactable: false, maxLevel: true, Object.Life).Forget();
                break;
        }
    }

    public void OnCloseTooltip(BaseTooltip tooltip)
    {
        // The tooltip goes back to a pool and may serve another view next; with the handler still
        // attached, its closing there would call this view.
        tooltip.OnClose -= OnCloseTooltip;
        tooltipPool.Despawn(tooltip);
        currentTooltip = null;
    }

    /// <summary>The take button bobs, each at a pace of its own.</summary>
    public void Tick()
    {
        if (!takeButton.Object.Active) return;
        // The offset shifts the phase and the speed sets the pace. As part runs from 0 to 1, 2 *
        // part - 1 runs from -1 to 1, and the button moves between -132 - 8 = -140 and -132 + 8 =
        // -124.
        float part = Ease.InOutSine(Ease.PingPong((takeButtonTimeOffset + clock.Scaled) * takeButtonSpeed));
        takeButton.Rect.AnchoredPosition = new(0, defaultTakeAnchorPos + animTakeButtonDisplacement * (2 * part - 1));
    }

    protected override Component Build()
    {
        decor.Alpha = .55f;
        takenMarker.With(Icon("check", 42, 0, Tone.Lime.Label).Pin(.5f, .5f));
        rewardButton.With(rewardIcon.Size(240, 240).Pin(.5f, .5f, 0, -10), cardView.HideLevel(true).Pin(.5f, .5f)).On(null);
        rewardContainer.With(
            shine.Pin(.5f, .5f, 0, 40),
            pedestal.Size(280, 180).Pin(.5f, .5f, 0, -14),
            rewardButton.Size(220, 200).Pin(.5f, .5f, 0, 78),
            rewardLabel.Pin(.5f, .5f, 0, -48),
            takenMarker.Pin(.5f, .5f, 96, 0),
            takeButton.Size(230, 92).Pin(.5f, .5f, 0, defaultTakeAnchorPos));
        return Layers(path.Size(sideOffset, height), decor.Size(150, 150), rewardContainer).Height(height);
    }

    protected override void Created()
    {
        // Not in the constructor: that also runs beside the game's thread, when the view is rehearsed.
        var random = Loop.Current.Random;
        takeButtonTimeOffset = random.NextSingle();
        takeButtonSpeed = float.Lerp(animTakeButtonSpeed.Lowest, animTakeButtonSpeed.Highest, random.NextSingle());
        // ApplyRewards uses the greyscaler, so Created has to run before it.
        grayscaler = Object.Add(new Grayscaler());
        Object.Add(new Culled(140));
        takeButton.Clicked += OnTakeClick;
        rewardButton.Clicked += OnRewardClick;
        // A new view starts with neither mark nor button, until ApplyRewards knows the state of
        // the step.
        takenMarker.Object.Active = false;
        SetExpanded(false);
    }

    /// <summary>
    /// Without this the pooled tooltip would stay open, and out of the pool, after its step has
    /// gone from view.
    /// </summary>
    protected override void Disabled() => CloseTooltip();

    void PlaceOnSide(bool isRight)
    {
        // On the right x is 230: the path, itself 230 wide, is centred at 115 and so spans from
        // the middle to the prize, while the scenery sits at -126.5. On the left all signs turn
        // round.
        float x = isRight ? sideOffset : -sideOffset;
        path.Sprite = StonePath(isRight);
        path.Pin(.5f, .5f, x / 2);
        rewardContainer.Pin(.5f, .5f, x);
        decor.Pin(.5f, .5f, -x * .55f);
    }

    async Task ShowReward(ItemData reward, CancellationToken token)
    {
        // Icon and card are both switched on every call, so a view that is applied again drops the
        // kind of prize it showed before.
        rewardIcon.Object.Active = reward.type is RewardTypeEnum.Currency or RewardTypeEnum.Chest;
        cardView.Object.Active = reward.type is RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock;
        if (cardView.Object.Active) await cardView.ApplyCard(CardOf(reward), token);
        else if (rewardIcon.Object.Active)
        {
            string icon = rewardsController.GetDefaultIconByRewards([reward], RewardIconTypeEnum.Default)!;
            rewardIcon.Sprite = new PrizePicture(await Assetry.LoadAssetAsync<Sprite>(icon, token));
        }
        else
        {
            // With the mark on, HasUnclaimedReward is false, so a prize that cannot be drawn is
            // not offered as claimable.
            takenMarker.Object.Active = true;
            EngineConsole.LogError($"Unknown reward type: {reward.type}");
        }
    }

    ICard CardOf(ItemData reward) => cardService.GetCardSync(new(reward.item))!;

    void CloseTooltip()
    {
        if (currentTooltip != null) OnCloseTooltip(currentTooltip);
    }

    static Image Picture() => new() { CatchesTaps = false };
}
