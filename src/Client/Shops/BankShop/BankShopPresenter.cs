/*
 * Runs the shop as one tab of the main window, with a BankShopBasePresenter doing the work on the
 * list. A jump scrolls at once when the shop is in front; otherwise the target is kept in
 * jumpGroupId, the main window turns its pages, and OnScrollElementChanged finishes the jump.
 * Between OnShow and OnHide the page also listens for rewards and serves as a locator for
 * scenarios.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Scenarios;
using Halden.Ui;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.BankShop;

/// <summary>The page where money is spent.</summary>
public sealed class BankShopPresenter : SimplePresenter<BankShopView>, IUILocator, IDefaultBindGlobal
{
    [ZInject] readonly BankShopFactory bankShopFactory = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;

    BankShopBasePresenter<BankShopPresenter>? basePresenter;
    /// <summary>The group or offer to scroll to once the pages have turned.</summary>
    string? jumpGroupId;

    public override UILayerEnum Layer => UILayerEnum.Main;
    public string LocatorId => "shop_elements";
    protected override string Key => settings.bankShop;

    bool IsCurrentTab => mainPresenter.IsTab(MainScrollTabEnum.Shop);

    public override async Task<bool> LoadWindow(CancellationToken token)
    {
        if (!await base.LoadWindow(token)) return false;
        basePresenter = bankShopFactory.CreateBasePresenter<BankShopPresenter>(view!);
        return true;
    }

    public override void CloseWindow()
    {
        basePresenter?.Dispose();
        base.CloseWindow();
    }

    /// <summary>Shows the goods that bring a currency.</summary>
    public void JumpTo(CurrencyTypeEnum currency)
    {
        // Null both when no window has been loaded and when no group sells the currency; either
        // way the jump ends with a warning.
        if (basePresenter?.GetGroup(currency) is not { } group)
            EngineConsole.LogWarning($"Failed jumping to currency group {currency}: Group not found");
        else if (IsCurrentTab) view!.JumpTo(group.GroupId);
        else TurnToShop(group.GroupId);
    }

    public void JumpTo(string id)
    {
        // The pages creep towards their rest and never quite reach it.
        bool isResting = IsCurrentTab && MathF.Abs(mainPresenter.GetDragIndex()) < .01f;
        // A drag index of .004 counts as rest and scrolls now; at .3 the jump waits for the page
        // change, even if the shop is already the current tab.
        if (isResting) view!.JumpTo(id);
        else TurnToShop(id);
    }

    public RectTransform? GetUITarget(string id, string subId) => view?.GetUITarget(id, subId);

    protected override void OnShow()
    {
        eventDispatcher.Subscribe<OnRewardsReceived>(OnRewardsReceived);
        eventDispatcher.Subscribe<OnScrollElementChanged>(OnScrollElementChanged);
        basePresenter!.OnShow();
        scenarioService.RegisterLocator(this);
    }

    protected override void OnHide()
    {
        scenarioService.UnregisterLocator(LocatorId);
        basePresenter!.OnHide();
        eventDispatcher.Unsubscribe<OnRewardsReceived>(OnRewardsReceived);
        eventDispatcher.Unsubscribe<OnScrollElementChanged>(OnScrollElementChanged);
    }

    void TurnToShop(string id)
    {
        // Set before the pages are told to turn, so that the event finds it however soon it comes.
        // A second jump made meanwhile replaces the first.
        jumpGroupId = id;
        mainPresenter.JumpTo(MainScrollTabEnum.Shop, immediate: false);
    }

    void OnScrollElementChanged()
    {
        if (jumpGroupId != null && IsCurrentTab) view!.JumpTo(jumpGroupId);
        // Cleared on whichever tab the pages stop, so an interrupted jump is dropped and can't
        // scroll the shop on a later visit.
        jumpGroupId = null;
    }

    /// <summary>Elsewhere, and below other windows, the rewards are left to whoever shows them there.</summary>
    void OnRewardsReceived()
    {
        bool isInFront = IsCurrentTab && !mainPresenter.HasOverlay();
        // A rewards window that is still loading counts like one that is shown, so the base
        // presenter isn't called on top of it.
        if (isInFront && !rewardsPresenter.IsShown && !rewardsPresenter.IsLoading) basePresenter!.OnRewardsReceived();
    }
}
