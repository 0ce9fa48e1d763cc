using Engine;
using Engine.Synthesis;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Ui;

/// <summary>
/// The window manager: keeps the shown windows by layer, oldest first, and those that a newer one pushed aside,
/// places the shared top bar, and shows the busy sign while anybody holds it. It sees windows only by their contract.
/// </summary>
public sealed class GuiController : IInitializable
{
    const float shortWait = .25f;

    [ZInject] readonly Scope container = null!;
    readonly Screen screen;
    readonly EventDispatcher eventDispatcher;
    readonly Dictionary<UILayerEnum, SceneObject> layers = [];
    readonly Dictionary<UILayerEnum, List<IPresenter>> presenters = [], stash = [];
    readonly List<object> throbberLockers = [];
    readonly PopupAnimation popupAnimation = new() { scaleSpeed = .55f };
    readonly SceneObject throbber;
    readonly BusySign busySign = new();

    public GuiController(Screen screen, EventDispatcher eventDispatcher)
    {
        this.screen = screen;
        this.eventDispatcher = eventDispatcher;
        foreach (var layer in Enum.GetValues<UILayerEnum>())
            if (layer != UILayerEnum.None) layers[layer] = AddRoot($"{layer}");
        throbber = AddRoot("Throbber");
        throbber.Add(new Image(null));
        throbber.Add(busySign.Pin(.5f, .5f).Object);
        throbber.Active = false;
    }

    public void Initialize() => TopBarPanel = Assetry.InstantiateSync<Component>("top_bar", null, container).Fill().Object;

    /// <summary>The bar that all windows share.</summary>
    public SceneObject? TopBarPanel
    {
        get;
        set
        {
            field?.Destroy();
            field = value;
            UpdateFlags(isNew: false);
        }
    }

    /// <summary>The busy sign covers all windows.</summary>
    public bool IsBusy => throbber.Active;

    /// <summary>Converts between the window's pixels and the world of the interface.</summary>
    public Screen RenderCamera => screen;

    /// <summary>The canvas, which is the whole window.</summary>
    public RectTransform GetRoot() => screen.Rect;
    public RectTransform? GetRoot(UILayerEnum layer) => layers.GetValueOrDefault(layer)?.Rect;

    /// <summary>Whether the window is listed here. One that is still opening is not.</summary>
    public bool IsRegistered(IPresenter presenter) => Of(presenter.Layer).Contains(presenter);

    public void RegisterPresenter(IPresenter presenter)
    {
        if (presenter.Flags.HasFlag(UIFlags.StashPrevious))
            foreach (var other in Of(presenter.Layer).ToArray()) StashPresenter(other);
        var root = GetRoot(presenter.Layer) ?? throw new ArgumentException($"Layer not found: {presenter.Layer}");
        if (presenter.GetViewParent() != root) presenter.SetViewParent(root, false);
        ListOf(presenters, presenter.Layer).Add(presenter);
        UpdateFlags(isNew: true);
    }

    public void UnregisterPresenter(IPresenter presenter)
    {
        Take(presenters, presenter, "unregister");
        if (presenter.Flags.HasFlag(UIFlags.StashPrevious) && stash.TryGetValue(presenter.Layer, out var stashed))
            foreach (var other in stashed.ToArray()) Loop.Current.Try(other => UnStashPresenter(other, true), other);
        UpdateFlags(isNew: false);
    }

    public void StashPresenter(IPresenter presenter)
    {
        presenter.HideWindow();
        ListOf(stash, presenter.Layer).Add(presenter);
        UpdateFlags(isNew: false);
    }

    public void UnStashPresenter(IPresenter presenter, bool showWindow)
    {
        Take(stash, presenter, "unstash");
        if (showWindow) presenter.ShowWindow();
        UpdateFlags(isNew: true);
        eventDispatcher.Trigger<OnGUILayersChanged>();
    }

    /// <summary>A window that closes while it is pushed aside must not come back.</summary>
    public void ForgetStashed(IPresenter presenter) => stash.GetValueOrDefault(presenter.Layer)?.Remove(presenter);

    /// <summary>Closes the other windows of a window's layer.</summary>
    public void CloseAlready(IPresenter presenter)
    {
        if (!presenters.TryGetValue(presenter.Layer, out var windows))
        {
            EngineConsole.Log($"Failed to close window {presenter}: Layer {presenter.Layer} not found");
            return;
        }
        foreach (var window in windows.Where(window => window != presenter).ToArray())
        {
            EngineConsole.Log($"Close {presenter.Layer} {window}");
            window.CloseWindow();
            windows.Remove(window);
        }
        UpdateFlags(isNew: false);
    }

    /// <summary>Closes all windows but those of some layers, of the tutorial, and the fatal one: without it nobody could begin anew.</summary>
    public void CloseAll(params UILayerEnum[] except)
    {
        EngineConsole.Log($"Close all except {string.Join(", ", except)}");
        UILayerEnum[] kept = [.. except, UILayerEnum.Tutorial, UILayerEnum.Oops];
        foreach (var (layer, windows) in presenters.Where(pair => !kept.Contains(pair.Key)).ToArray())
        {
            // A window that closes may bring back others that it had pushed aside.
            while (windows.Count > 0) windows[^1].CloseWindow();
            presenters.Remove(layer);
        }
        UpdateFlags(isNew: false);
    }

    /// <summary>The newest window of the highest layer; on demand only among those that may own the top bar.</summary>
    public IPresenter? GetCurrentPresenter(bool topBar) =>
        FromAbove()
            .Select(windows => windows.LastOrDefault(window => !topBar || !window.Flags.HasFlag(UIFlags.IgnoreTopBar)))
            .FirstOrDefault(window => window != null);

    public bool TopBarHasMenu() => GetCurrentPresenter(true)?.TopBarHasMenu ?? false;
    public TopBarModeEnum GetTopBarMode() => GetCurrentPresenter(true)?.TopBarMode ?? TopBarModeEnum.Default;

    /// <summary>The highest layer with a window other than the given one.</summary>
    public UILayerEnum GetLastLayer(IPresenter? except) =>
        presenters.Where(pair => pair.Value.Any(window => window != except)).Select(pair => pair.Key).DefaultIfEmpty(UILayerEnum.None).Max();

    /// <summary>Whether the window is any other than the oldest of the highest layer.</summary>
    public bool HasOverlay(IPresenter presenter) => FromAbove().SelectMany(windows => windows).FirstOrDefault() != presenter;

    /// <summary>Shows the busy sign until everybody who set it has removed it as often.</summary>
    public void SetThrobber(object locker)
    {
        throbberLockers.Add(locker);
        UpdateThrobber();
    }

    public void RemoveThrobber(object locker)
    {
        throbberLockers.Remove(locker);
        UpdateThrobber();
    }

    /// <summary>Shows the busy sign until the work ends.</summary>
    public async Task ShowThrobber(Task work)
    {
        SetThrobber(work);
        try
        {
            await work;
        }
        finally
        {
            RemoveThrobber(work);
        }
    }

    /// <summary>A desktop has no keyboard on its screen.</summary>
    public int GetKeyboardHeight(bool includeInput) => 0;

    List<IPresenter> Of(UILayerEnum layer) => presenters.GetValueOrDefault(layer, []);

    IEnumerable<List<IPresenter>> FromAbove() =>
        presenters.Where(pair => pair.Key != UILayerEnum.Tutorial).OrderByDescending(pair => pair.Key).Select(pair => pair.Value);

    /// <summary>
    /// Behind the fatal window no answer comes any more, so the busy sign would stay over it for ever. While a wait is
    /// short, the player can press nothing, but the sign itself is not shown yet: it would only flicker.
    /// </summary>
    void UpdateThrobber()
    {
        bool isBusy = throbberLockers.Count > 0 && Of(UILayerEnum.Oops).Count == 0;
        if (isBusy == throbber.Active) return;
        throbber.Active = isBusy;
        throbber.KillTweens();
        busySign.Object.Active = false;
        if (isBusy) new Sequence(throbber).Pause(shortWait).Append(() => busySign.Object.Active = true).Follow(Timing.Unscaled);
    }

    /// <summary>Puts the top bar where the shown windows want it, and tells everybody that they have changed.</summary>
    void UpdateFlags(bool isNew)
    {
        var top = GetCurrentPresenter(false);
        PlaceTopBar(top);
        UpdateThrobber();
        eventDispatcher.Trigger<OnGUILayersChanged>();
        if (isNew && top != null && top.Flags.HasFlag(UIFlags.Animation) && top.GetView() is { } view)
            popupAnimation.Animate(view.Object, ignoreTimeScale: false);
    }

    void PlaceTopBar(IPresenter? top)
    {
        if (TopBarPanel == null) return;
        // Switched off and on again, so that its counters look anew at whose bar it is.
        TopBarPanel.Active = false;
        TopBarPanel.MoveTo(screen.Object);
        if (top == null || GetCurrentPresenter(true) is not { } owner) return;
        TopBarPanel.Active = owner.Flags.HasFlag(UIFlags.TopBar);
        // Above everything up to the popups, or right above its owner when the top window ignores it.
        bool isIgnored = top.Flags.HasFlag(UIFlags.IgnoreTopBar);
        TopBarPanel.MoveTo(layers[isIgnored ? owner.Layer : UILayerEnum.Popups]);
        if (isIgnored) TopBarPanel.Index = owner.GetView()!.Object.Index + 1;
    }

    SceneObject AddRoot(string name)
    {
        var root = new SceneObject(name);
        root.Rect.AnchorMin = new(0);
        root.Rect.AnchorMax = new(1);
        screen.Object.Add(root);
        return root;
    }

    static List<IPresenter> ListOf(Dictionary<UILayerEnum, List<IPresenter>> windows, UILayerEnum layer)
    {
        if (!windows.ContainsKey(layer)) windows[layer] = [];
        return windows[layer];
    }

    static void Take(Dictionary<UILayerEnum, List<IPresenter>> windows, IPresenter presenter, string what)
    {
        if (!windows.TryGetValue(presenter.Layer, out var list))
            throw new ArgumentException($"Failed to {what} presenter {presenter}: Layer {presenter.Layer} not found");
        if (!list.Remove(presenter)) throw new ArgumentException($"Failed to {what} presenter {presenter}: Can't remove from the list");
    }
}
