using System.Numerics;
using Engine;
using Halden.Ui;
using Halden.Ui.Oops;

namespace Halden.Scenarios.Overlay;

/// <summary>
/// Darkens the screen around what a lesson speaks of. It opens by itself when somebody needs it, and then stays until
/// lessons are skipped or the game begins anew; empty, it is in nobody's way.
/// </summary>
public sealed class TutorialPresenter : BasePresenter<TutorialView>, IDefaultBindGlobal
{
    // After the fatal window nothing is shown before a restart.
    CancellationTokenSource cts = new();

    /// <summary>A lesson waits for a tap, and nothing behind the overlay can be used.</summary>
    public bool CatchesTaps => IsShown && view!.CatchesTaps;

    /// <summary>Enter counts as a tap at no particular place: it continues a speech, but does not press what a hand points at.</summary>
    public Button? EnterButton => view?.EnterButton;

    public override UILayerEnum Layer => UILayerEnum.Tutorial;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.tutorial;

    /// <summary>Something is lifted out of the dark.</summary>
    public bool HasFade() => IsShown && view!.HasFade;

    public async Task SafeLoadAndShowWindow(CancellationToken token)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(token, cts.Token);
        await Open(linked.Token);
    }

    public async Task SafeCloseWindow(CancellationToken token)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(token, cts.Token);
        await Wait.Until(() => !IsLoading, linked.Token);
        if (view != null) CloseWindow();
    }

    /// <summary>Lifts an object above the dark, and no more.</summary>
    public void SetFadeLayer(SceneObject item) => Run(view => view.SetFadeLayer(item));
    /// <summary>Darkens everything but the object. With an action the whole screen takes taps for it.</summary>
    public void EnableFade(SceneObject item, Action? onClick) => Run(view => view.EnableFade(item, onClick));
    public void DisableFade(SceneObject item) => view?.DisableFade(item);
    public void ToggleFadeRaycast(SceneObject item, Action? onClick) => Run(view => view.ToggleFadeRaycast(item, onClick));
    /// <summary>Darkens everything, whatever is lifted.</summary>
    public void ToggleFade(bool enabled) => Run(view => view.ToggleFade(enabled));

    /// <summary>Opens a hole over a part of the interface, which it follows.</summary>
    public void CreateAperture(RectTransform target, bool isCircle) => Run(view => view.CreateAperture(target, isCircle));
    public void RemoveAperture(RectTransform target) => view?.RemoveAperture(target);
    /// <summary>Opens a hole between two points of the window, or moves the one with this name.</summary>
    /// <param name="extra">Something that shall cover the hole.</param>
    public void ShowMask(string key, Vector2 p1, Vector2 p2, RectTransform? extra) => Run(view => view.ShowMask(key, p1, p2, extra));
    public void HideMask(string key) => view?.HideMask(key);

    public override void Dispose()
    {
        cts.Cancel();
        base.Dispose();
    }

    protected override void OnShow() => eventDispatcher.Subscribe<OnOopsShown>(OnOopsShown);
    protected override void OnHide() => eventDispatcher.Unsubscribe<OnOopsShown>(OnOopsShown);

    protected override void OnRestart()
    {
        cts.Cancel();
        cts = new();
        base.OnRestart();
    }

    void OnOopsShown()
    {
        cts.Cancel();
        CloseWindow();
    }

    async Task Open(CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        await Wait.Until(() => !IsLoading, token);
        if (view == null) await LoadWindow(token);
        if (!IsShown) ShowWindow();
    }

    void Run(Action<TutorialView> action)
    {
        RunWhenOpen().Forget();

        async Task RunWhenOpen()
        {
            await Open(cts.Token);
            action(view!);
        }
    }
}
