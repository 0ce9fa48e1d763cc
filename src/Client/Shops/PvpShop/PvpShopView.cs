/*
 * Shows the PvP shop's levels side by side, with an experience bar above them and a dark panel
 * over those still locked. ApplyLevels replaces the level views one after another and then calls
 * Recalculate, which measures the finished layout; Tick calls it again when the width of the
 * levels changes. The measuring relies on levelViews and currentExp, so both must be set first. A
 * chosen item passes through OnItemChosen and, unless it is paid for with an advert, through
 * ConfirmPurchase; onPurchase then hands the choice to whoever listens.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Services.Ads;
using Halden.Services.Localization;
using Halden.Shops.PurchaseConfirm;
using Halden.Ui;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PvpShop;

/// <summary>A band of levels that scrolls sideways under a bar of the player's experience.</summary>
[Template("pvp_shop")]
public sealed class PvpShopView : BaseView, ITickable
{
    /// <summary>
    /// headroom is the strip kept free above the levels, where the bar lies; the band's padding,
    /// the lock and the separators' back strips must all use the same value.
    /// </summary>
    const float barLeft = 44, barHeight = 36, progressBarOverWidth = 25, headroom = 190;

    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PurchaseConfirmPopupPresenter purchaseConfirmPopupPresenter = null!;
    [ZInject] readonly PvpShopLevelViewFactory pvpShopLevelViewFactory = null!;
    readonly BusySign throbber = new();
    readonly Stack band = Row(0), levelsTransform = Row(0), barRoot = Layers(), lockPanel = Layers(), progressBarTooltip = Row(8);
    readonly Image progressBarTransform = new(Well(12, .85f)), progressBarFiller = new(new FillFace(Filling.Gold.Top, Filling.Gold.Bottom, 10));
    readonly Text progressBarLabel = Ink("", 32), endTimeLabel = Small("", Colors.Cream, 34);
    readonly KitButton closeButton = new(Tone.Slate, Icon("back", 48), Label(Tone.Slate, "pvp_shop_back"));
    /// <summary>
    /// Kept in the order of the models given to ApplyLevels. ApplyLevelItem needs level n at index
    /// n - 1, and Recalculate needs thresholds that rise along the list.
    /// </summary>
    readonly List<LevelView> levelViews = [];
    /// <summary>
    /// Holds the back strips in the band as well as the separators on the bar, so that
    /// PlaceSeparators can destroy both kinds together.
    /// </summary>
    readonly List<Component> separators = [];
    int currentExp;
    float lastLevelsWidth, currentExpireRealTime;

    /// <summary>With the level, the good's slot, the price's index and the place from which the goods will fly.</summary>
    public event Action<int, int, int, Vector2>? onPurchase;

    public override Button? EscapeButton => closeButton;

    public async Task ApplyLevels(float expireRealTime, int exp, List<PvpShopLevelModel> levels, CancellationToken token)
    {
        ClearLevels();
        // A fade that is still running from an earlier call has left its Group here, which is then
        // used again.
        var fade = levelsTransform.Object.Get<Group>() ?? levelsTransform.Object.Add(new Group());
        fade.Alpha = 0;
        currentExp = exp;
        currentExpireRealTime = expireRealTime;
        progressBarLabel.Value = $"{exp}";
        progressBarTooltip.Object.Active = exp > 0;
        UpdateEndTime();
        token = this.GetTokenWithDestroy(token);
        foreach (var level in levels)
        {
            var levelView = pvpShopLevelViewFactory.Create(levelsTransform.Object);
            levelViews.Add(levelView);
            levelView.onItemChosen += OnItemChosen;
            // Awaited inside the loop, so levels are filled strictly one after another.
            await levelView.ApplyItems(level, token);
        }
        // Positions are measured only once the levels have their items, while the fade still keeps
        // them invisible.
        Recalculate();
        throbber.Object.Active = false;
        fade.FadeTo(1, .3f).Killed += fade.Remove;
    }

    /// <param name="level">Counts from 1.</param>
    public async Task ApplyLevelItem(int level, int itemIndex, PvpShopItemModel model, CancellationToken token)
    {
        // Level 1 is index 0. A level of 0 or one past the end gives null here and ends in the log
        // instead of an exception.
        if (levelViews.ElementAtOrDefault(level - 1) is { } levelView) await levelView.ApplyItem(itemIndex, model, token);
        else EngineConsole.LogError($"Wrong level index {level - 1} (count {levelViews.Count})");
    }

    public void ClearLevels()
    {
        throbber.Object.Active = true;
        foreach (var levelView in levelViews) levelView.Object.Destroy();
        levelViews.Clear();
    }

    /// <summary>Fits the bar, the separators and the lock to where the levels stand.</summary>
    public void Recalculate()
    {
        // Everything below reads positions, which would be out of date without this layout.
        Rect.LayoutNow();
        lastLevelsWidth = levelsTransform.Rect.Size.X;
        // With the last level at x = 1000 the width is 1000 - 44 + 25 = 981, so the bar ends 25
        // past that level's start. It must be set before MeasureFiller, which returns this width
        // when the last level is reached.
        if (levelViews.Count > 0) progressBarTransform.Width(LeftOf(levelViews[^1]) - barLeft + progressBarOverWidth);
        PlaceSeparators();
        float filled = MeasureFiller();
        progressBarFiller.Width(filled).Object.Active = filled > 0;
        progressBarTooltip.Rect.AnchoredPosition = progressBarTooltip.Rect.AnchoredPosition with { X = barLeft + filled };

        // The count of reached levels is also the index of the first locked one: with 2 of 5
        // reached it is index 2, the third level. With all reached, index 5 gives null and the
        // lock is hidden.
        var firstLocked = levelViews.ElementAtOrDefault(levelViews.Count(IsReached));
        lockPanel.Object.Active = firstLocked != null;
        if (firstLocked != null) lockPanel.Fill(new Edges(LeftOf(firstLocked), headroom, 0, 0));
    }

    /// <summary>
    /// After the expiry the difference is negative, so it is held at zero.
    /// </summary>
    public void UpdateEndTime() =>
        endTimeLabel.Value = Helper.GetTimeLocalizedFormat((float)Math.Max(0, currentExpireRealTime - clock.Real), localizationService);

    public void OnItemChosen(int level, int itemIndex, PvpShopItemModel item, Vector2 worldPos)
    {
        // Tested first, so that a sold item opens neither the popup nor an advert purchase.
        if (item.IsSold()) EngineConsole.Log($"Failed to choose '{item.Id}': Sold");
        else if (!item.IsAdvertisement) ConfirmPurchase(level, itemIndex, item, worldPos, Object.Life).Forget();
        else if (adsService.IsAvailable(item.AdActionId!)) onPurchase?.Invoke(level, itemIndex, -1, worldPos);
        else EngineConsole.Log($"Failed to choose '{item.Id}': Advert isn't available");
    }

    public async Task ConfirmPurchase(int level, int itemIndex, PvpShopItemModel item, Vector2 worldPos, CancellationToken token)
    {
        await purchaseConfirmPopupPresenter.LoadWindow(token);
        var answer = await purchaseConfirmPopupPresenter.ShowAndWait(item, item.GetNotificationIds(), token);
        if (answer.IsSuccess) onPurchase?.Invoke(level, itemIndex, answer.PriceIndex, worldPos);
        else EngineConsole.Log($"Failed to purchase {item.Id}");
    }

    /// <summary>The x of a rectangle's corner in the space of another.</summary>
    public static float GetCorner(RectTransform rect, RectTransform parent, int index) => parent.ToLocal(rect.Corner(index)).X;

    public void Tick()
    {
        // An exact comparison is enough, because lastLevelsWidth was copied from this same
        // property.
        if (levelsTransform.Rect.Size.X != lastLevelsWidth) Recalculate();
    }

    protected override Component Build()
    {
        var scrollRect = new ScrollView(BuildBand()) { IsHorizontal = true, IsVertical = false }.Named("scrollRect");
        // Held by its left edge, the band grows to the right as levels are added.
        band.Rect.Pivot = new(0, 1);
        band.Rect.AnchorMax = new(0, 1);
        band.Rect.AnchorMin = new(0, 1);
        closeButton.Object.Add(new CloseViewButton());
        var timer = Row(16, Caption("pvp_shop_ends", 34), Chip("timer", endTimeLabel, 56));
        var header = Column(16, Titled(Title("pvp_shop_title", 76)), timer).Pad(48, 0, 48, 0);
        var footer = Column(16, Sentence("pvp_shop_tip", 30), Row(0, closeButton.Size(420, 124))).Pad(48, 0, 48, 0);
        // Only the band takes the room of a wide window.
        var page = Column(16, Row(0, header.Width(Screen.Stage.X)), scrollRect.Grow(), Row(0, footer.Width(Screen.Stage.X)));
        return Layers(new PageBackground(Hue.Shop).Fill(), page.Pad(0, 176, 0, 48).Fill(), throbber.Pin(.5f, .5f)).On(null);
    }

    protected override void Created()
    {
        Object.Add(new EverySecond(UpdateEndTime));
        // The separators hold finished strings, so a change of language means building them again.
        // Destroyed must remove this handler, or the service would go on calling a dead view.
        localizationService.Changed += PlaceSeparators;
    }

    protected override void Destroyed() => localizationService.Changed -= PlaceSeparators;

    /// <summary>The bar and the lock count from the band's left edge.</summary>
    Stack BuildBand()
    {
        foreach (var part in new[] { progressBarTransform, progressBarFiller })
        {
            part.Height(barHeight).Pin(0, .5f, barLeft, 0);
            // With the pivot on the left, a new width moves only the right end.
            part.Rect.Pivot = new(0, .5f);
        }
        progressBarTooltip.With(Icon("level_star", 34, 0), progressBarLabel).Pad(14, 4, 16, 4).On(Ticket()).Pin(0, .5f, 0, -58);
        // At zero width its left edge and the band's coincide, so an x from LeftOf can be used for
        // its children unchanged.
        barRoot.With(progressBarTransform, progressBarFiller, progressBarTooltip).Size(0, barHeight).Pin(0, 1, 0, -116);
        var notice = Row(16, Icon("lock", 72, 5), Caption("pvp_shop_locked", 32)).Pin(0, 0, 44, 56);
        notice.Rect.Pivot = new(0, .5f);
        lockPanel.With(notice).On(Dark(.55f)).Fill();
        return band.With(levelsTransform, lockPanel, barRoot).Pad(0, headroom, 0, 0);
    }

    void PlaceSeparators()
    {
        foreach (var separator in separators) separator.Object.Destroy();
        separators.Clear();
        // The first level gets no separator, since nothing comes before it to be divided off.
        foreach (var level in levelViews.Skip(1))
        {
            var back = new Image(Strip(.6f, cut: 0)).Size(6, band.Rect.Size.Y - headroom).Named($"back_level_{level.Level}");
            var separator = new SeparatorView().Named($"level_{level.Level}");
            string threshold = level.ReqExp == PvpShopLevelModel.Unreachable ? "?" : $"{level.ReqExp}";
            separator.SetText(localizationService.Localize("pvp_shop_level", level.Level), threshold);
            // Moved down by half the headroom, the strip covers just the levels: in a band 1000
            // high it is 810 tall and runs from 190 below the top to the bottom.
            band.With(back.Pin(0, .5f, LeftOf(level), -headroom / 2));
            barRoot.With(separator.Pin(0, .5f, LeftOf(level), 0));
            separators.AddRange(back, separator);
        }
        // New separators were added after the tooltip, so it is moved back to the end, in front of
        // them.
        progressBarTooltip.Object.Index = int.MaxValue;
    }

    /// <summary>Across the last level that is reached, the bar shows how far it is to the next.</summary>
    float MeasureFiller()
    {
        // With no level reached the result is 0, and Recalculate hides the filler.
        if (levelViews.FindLast(IsReached) is not { } reached) return 0;
        if (levelViews.Find(level => level.Level > reached.Level) is not { } next) return progressBarTransform.Rect.Size.X;
        // With 150 experience between thresholds of 100 and 300, part is .25. If those levels
        // start at 400 and 800, the filler ends at x = 500 and is 500 - 44 = 456 wide.
        float part = (float)(currentExp - reached.ReqExp) / (next.ReqExp - reached.ReqExp);
        // A first level may start left of the bar; counting from barLeft then keeps the width from
        // falling below zero.
        float start = Math.Max(barLeft, LeftOf(reached));
        return float.Lerp(start, LeftOf(next), part) - barLeft;
    }

    /// <summary>
    /// Experience equal to the threshold already counts as reached.
    /// </summary>
    bool IsReached(LevelView level) => level.ReqExp <= currentExp;
    float LeftOf(LevelView level) => GetCorner(level.Rect, band.Rect, 0);
}
