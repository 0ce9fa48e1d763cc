/*
 * Loads the main view, hangs five page presenters into its scroll content and passes their
 * loading, showing and closing on, since nobody else does. Most other members forward to the view,
 * translating a tab into a page index. It also holds two shared states: who has locked the
 * scrolling, and whether the top bar is blocked. While shown, it listens for new rewards, layer
 * changes and page turns, and each of them leads to the same check for waiting rewards.
 */
using Engine;
using Halden.Cards.Inventory;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Guilds.Page;
using Halden.Pve;
using Halden.Pve.Road;
using Halden.Shops.BankShop;
using Halden.Ui.Home;
using Quillfen.Stratum.Logging;

namespace Halden.Ui.Main;

/// <summary>The menu between matches. Its five pages are windows of their own, but the window manager knows only this one.</summary>
public sealed class MainPresenter : BasePresenter<MainView>, IDefaultBindGlobal
{
    [ZInject] readonly BankShopPresenter bankShopPresenter = null!;
    [ZInject] readonly InventoryPresenter inventoryPresenter = null!;
    [ZInject] readonly HomePresenter homePresenter = null!;
    [ZInject] readonly SurvivalPresenter survivalPresenter = null!;
    [ZInject] readonly GuildsPresenter guildsPresenter = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    /// <summary>
    /// A set and not a counter: an owner that locks twice is freed by one release, and releasing
    /// without a lock does no harm. Scrolling stays locked until the last owner has let go.
    /// </summary>
    readonly HashSet<object> lockOwners = [];

    /// <summary>The whole top bar is to be blocked, or no longer.</summary>
    public event Action<bool>? OnBlockTopBar;
    public bool IsTopBarBlocked { get; private set; }

    public override TopBarModeEnum TopBarMode => TopBarModeEnum.Level;
    public override UIFlags Flags => UIFlags.TopBar;
    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.main;

    /// <summary>
    /// These answer even before the view is loaded, then with false.
    /// </summary>
    public bool IsDragging => view?.IsDragging ?? false;
    public bool IsVertical => view?.IsVertical ?? false;

    /// <summary>Somebody drags something on a page, so that nobody else may.</summary>
    public bool IsLocked => lockOwners.Count > 0;

    /// <summary>
    /// Pages are attached in this order, while callers' tabs become indices by their enum number,
    /// so the two orders have to agree.
    /// </summary>
    IPresenter[] Tabs => [bankShopPresenter, inventoryPresenter, homePresenter, survivalPresenter, guildsPresenter];

    public override async Task<bool> LoadWindow(CancellationToken token)
    {
        // The view has to exist first, because the pages are attached to its content. If it fails
        // to load, no page is loaded.
        if (!await base.LoadWindow(token)) return false;
        await Task.WhenAll(Tabs.Select(tab => tab.LoadWindow(token)));
        // Stops a cancelled load before any page is attached or shown.
        token.ThrowIfCancellationRequested();
        foreach (var tab in Tabs)
        {
            tab.SetViewParent(view!.ScrollContent.Rect, false);
            tab.ShowWindow();
        }
        // Comes after the loop, when all pages are in the content.
        view!.Setup();
        return true;
    }

    public override void CloseWindow()
    {
        // The pages hang in this window's view, so they are closed before it.
        foreach (var tab in Tabs) tab.CloseWindow();
        base.CloseWindow();
    }

    /// <summary>
    /// Needs a loaded view, and throws for a tab that the enum does not define.
    /// </summary>
    public void JumpTo(MainScrollTabEnum tab, bool immediate) => view!.JumpTo(IndexOf(tab), immediate);

    /// <summary>Whether the page is shown, or on its way.</summary>
    public bool IsTab(MainScrollTabEnum tab) => IsShown && IsKnown(tab, "scrolling") && view!.IsTab(IndexOf(tab));

    public bool IsGuildTab => IsShown && view!.IsTab(MainView.GuildTab);

    public bool HasOverlay() => guiController.HasOverlay(this);

    public void LockScroll(object owner, bool isLocked)
    {
        if (isLocked) lockOwners.Add(owner);
        else lockOwners.Remove(owner);
    }

    public float GetDragIndex() => view?.GetDragIndex() ?? 0;
    public Tween? DoVerticalScroll(RectTransform target, float spacingTop, float spacingBot) => view?.DoVerticalScroll(target, spacingTop, spacingBot);

    /// <summary>Keeps the player on the guild's page.</summary>
    public void SetBlockMenuGuild(bool isBlocked)
    {
        // Set before the event, so that handlers reading the property see the new state. Without a
        // view both still happen, and only the view's own block is left out.
        IsTopBarBlocked = isBlocked;
        OnBlockTopBar?.Invoke(isBlocked);
        view?.SetBlockMenuGuild(isBlocked);
    }

    protected override void OnShow()
    {
        // Each subscription here has its counterpart in OnHide; one added on only one side would
        // pile up or outlive the showing.
        eventDispatcher.Subscribe<OnMainScrollHighlight>(Highlight);
        eventDispatcher.Subscribe<OnRewardsReceived>(LookForRewards);
        eventDispatcher.Subscribe<OnGUILayersChanged>(LookForRewards);
        view!.Turned += LookForRewards;
    }

    protected override void OnHide()
    {
        eventDispatcher.Unsubscribe<OnMainScrollHighlight>(Highlight);
        eventDispatcher.Unsubscribe<OnRewardsReceived>(LookForRewards);
        eventDispatcher.Unsubscribe<OnGUILayersChanged>(LookForRewards);
        view!.Turned -= LookForRewards;
    }

    /// <summary>Shows waiting rewards on the home page, and on the survival page while no match is open. Elsewhere they wait.</summary>
    void LookForRewards()
    {
        // An empty region id is what counts as no open match.
        bool isResting = IsTab(MainScrollTabEnum.Home) || (IsTab(MainScrollTabEnum.Survival) && string.IsNullOrEmpty(pveService.GetCurrentRegionId()));
        // Rewards held back by an overlay or another page are not lost: the next layer change or
        // page turn runs this check again.
        if (isResting && !HasOverlay()) rewardsPresenter.ShowQueued(null, GetDisposeToken()).Forget();
    }

    void Highlight(OnMainScrollHighlight request)
    {
        // An unknown tab in a request is logged and dropped, and does not throw.
        if (IsKnown(request.Tab, "highlighting")) view!.Highlight(IndexOf(request.Tab), request.Time);
    }

    /// <summary>Data may name a page that this version does not have.</summary>
    static bool IsKnown(MainScrollTabEnum tab, string action)
    {
        if (!Enum.IsDefined(tab)) EngineConsole.LogError($"Failed {action} {tab}");
        return Enum.IsDefined(tab);
    }

    static int IndexOf(MainScrollTabEnum tab) => Enum.IsDefined(tab) ? (int)tab : throw new ArgumentOutOfRangeException(nameof(tab), tab, null);
}
