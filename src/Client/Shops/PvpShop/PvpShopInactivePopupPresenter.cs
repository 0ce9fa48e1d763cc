/*
 * Runs the popup that counts down to the shop's next opening. The button opens it in its default
 * mode, and PvpShopPresenter opens it in closed mode and then awaits WaitClose. When the event
 * turns active the popup starts the shop window, unless that is already there, and closes itself.
 * Whatever closes it, OnHide releases the waiter.
 */
using Engine;
using Halden.InGameEvents;
using Halden.Ui;
using static Halden.Shops.PvpShop.PvpShopInactivePopupView;

namespace Halden.Shops.PvpShop;

/// <summary>Says when the shop opens again, and opens it for whoever waits that long.</summary>
public sealed class PvpShopInactivePopupPresenter : BasePresenter<PvpShopInactivePopupView>, IDefaultBindGlobal
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly PvpShopPresenter pvpShopPresenter = null!;

    TaskCompletionSource? utcs;
    bool closedMode;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.Animation;
    protected override string Key => settings.pvpShopInactivePopup;

    /// <param name="isClosed">The shop has closed before the player's eyes.</param>
    public Task LoadAndShowWindow(bool isClosed, CancellationToken token)
    {
        // Stored before loading, because OnShow reads it to choose the texts.
        closedMode = isClosed;
        return LoadAndShowWindow(token);
    }

    public async Task WaitClose(CancellationToken token)
    {
        // There is room for one waiter: a second call fails the first one's wait. A wait that has
        // already ended is left as it is.
        utcs?.TrySetException(new InvalidOperationException("Already waiter"));
        var wait = new TaskCompletionSource();
        utcs = wait;
        // Without this a cancelled caller would stay suspended until the popup next hides.
        using var cancelling = token.Register(() => wait.TrySetCanceled(token));
        await wait.Task;
    }

    public void OnClose() => CloseWindow();

    public void OnInGameEventUpdated(OnInGameEventUpdated change)
    {
        if (change is not { Type: InGameEventTypeEnum.PvpShop, State: InGameEventStateTypeEnum.Active }) return;
        // A shop window that is shown or loading isn't started again; a shown one reloads itself
        // on the same event.
        if (pvpShopPresenter is { IsShown: false, IsLoading: false }) pvpShopPresenter.LoadAndShowWindow(GetDisposeToken()).Forget();
        if (IsShown) CloseWindow();
    }

    protected override void OnShow()
    {
        view!.onClose += OnClose;
        eventDispatcher.Subscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        double left = Math.Max(0, inGameEventsController.GetNextChangeRealTime(InGameEventTypeEnum.PvpShop) - clock.Real);
        view.ApplyState(closedMode ? StateEnum.Closed : StateEnum.Default, (float)left);
    }

    protected override void OnHide()
    {
        view!.onClose -= OnClose;
        eventDispatcher.Unsubscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        var wait = utcs;
        // Emptied before the release, since the waiter may resume inside TrySetResult and must not
        // find its old wait here.
        utcs = null;
        wait?.TrySetResult();
    }
}
