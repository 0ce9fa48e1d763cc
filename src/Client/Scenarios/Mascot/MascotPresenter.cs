using Engine;
using Halden.Net;
using Halden.Scenarios.Missions;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Oops;

namespace Halden.Scenarios.Mascot;

/// <summary>The character who explains the game: in a large bubble over the darkened screen, or in a small one beside what is going on.</summary>
public sealed class MascotPresenter : BasePresenter<MascotView>, IDefaultBindGlobal
{
    const long noKey = -1;

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    string message = "";
    bool miniMode, raycast;
    float? anchorY;
    long cbKey = noKey;

    public override UILayerEnum Layer => UILayerEnum.Foreground;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => miniMode ? settings.tutorialBubbleMascotMini : settings.tutorialBubbleMascot;

    /// <summary>The large bubble, which a tap closes.</summary>
    /// <param name="cbKey">What the server waits for when the bubble has been read; -1 for nothing.</param>
    public Task SafeLoadAndShowWindow(string message, long cbKey, CancellationToken token) => Show(message, isMini: false, raycast: true, null, cbKey, token);

    /// <summary>The small bubble.</summary>
    /// <param name="anchorY">Its height on the screen, from 0 to 1.</param>
    /// <param name="raycast">The screen is darkened, and a tap closes the bubble.</param>
    public Task SafeLoadAndShowWindow(string message, float? anchorY, bool raycast, long cbKey, CancellationToken token) => Show(message, isMini: true, raycast, anchorY, cbKey, token);

    protected override void OnShow()
    {
        eventDispatcher.Subscribe<OnOopsShown>(CloseWindow);
        view!.onClick += OnClick;
        UpdateView();
    }

    protected override void OnHide()
    {
        eventDispatcher.Unsubscribe<OnOopsShown>(CloseWindow);
        view!.onClick -= OnClick;
        if (cbKey > noKey) commandServer.SendCommandAndForget(new MissionCallbackCommand { key = cbKey }, GetDisposeToken());
        eventDispatcher.Trigger<OnHideMascot>();
    }

    protected override void OnRestart()
    {
        cbKey = noKey;
        base.OnRestart();
    }

    /// <summary>A bubble of the other kind closes first, with its own key.</summary>
    async Task Show(string message, bool isMini, bool raycast, float? anchorY, long cbKey, CancellationToken token)
    {
        await Wait.Until(() => !IsLoading, token);
        if (view != null && miniMode != isMini) CloseWindow();
        (this.message, miniMode, this.raycast, this.anchorY, this.cbKey) = (message, isMini, raycast, anchorY, cbKey);
        if (view == null) await LoadWindow(token);
        if (IsShown) UpdateView();
        else ShowWindow();
    }

    void UpdateView() => view!.ApplyText(localizationService.LocalizedOrKey(message), raycast, anchorY);

    void OnClick()
    {
        if (raycast) CloseWindow();
    }

    /// <summary>The bubble is gone.</summary>
    public sealed class OnHideMascot;
}
