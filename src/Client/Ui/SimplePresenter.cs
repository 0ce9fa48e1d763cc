using System.Numerics;
using Engine;
using Halden.App;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Ui;

/// <summary>
/// The logic of a window: made once, it loads its view on demand. The window manager knows only those that are a <see
/// cref="BasePresenter{T}"/>; the pages of the main window and hints are not.
/// </summary>
public abstract class SimplePresenter<T> : IPresenter, IInitializable, IDisposable where T : BaseView
{
    [ZInject] protected readonly Scope diContainer = null!;
    [ZInject] protected readonly EventDispatcher eventDispatcher = null!;
    [ZInject] protected readonly GameSettings settings = null!;
    [ZInject] protected readonly GuiController guiController = null!;
    protected T? view;
    CancellationTokenSource? cts;

    public virtual bool IsShown { get; private set; }
    public virtual bool IsLoading { get; private set; }
    public virtual bool IsClosing { get; private set; }
    public virtual bool TopBarHasMenu => true;
    public virtual TopBarModeEnum TopBarMode => TopBarModeEnum.Default;
    public virtual UIFlags Flags => UIFlags.None;
    public abstract UILayerEnum Layer { get; }

    /// <summary>Names the template of the view.</summary>
    protected abstract string Key { get; }

    public virtual void Initialize()
    {
        cts = new();
        eventDispatcher.Subscribe<OnRestart>(OnRestart);
    }

    public virtual void Dispose()
    {
        cts?.Cancel();
        eventDispatcher.Unsubscribe<OnRestart>(OnRestart);
        GC.SuppressFinalize(this);
    }

    /// <summary>Cancelled when the game ends: for what the window does in the background.</summary>
    public CancellationToken GetDisposeToken() => cts?.Token ?? new(true);

    public virtual Task<bool> LoadWindow(CancellationToken token)
    {
        if (IsLoading)
        {
            EngineConsole.Log($"Failed to load window '{Key}': Already loading");
            return Task.FromResult(false);
        }
        return Load(token);
    }

    public async Task LoadAndShowWindow(CancellationToken token)
    {
        if (await LoadWindow(token)) ShowWindow();
    }

    public virtual void ShowWindow()
    {
        IsShown = true;
        view!.Object.Active = true;
        try
        {
            OnShow();
            // The hook may have hidden or closed the window.
            if (IsShown) view.OnShow();
        }
        catch
        {
            // Half opened, it may have no button that works.
            Loop.Current.Try(static window => window.CloseWindow(), this);
            throw;
        }
    }

    public virtual void HideWindow()
    {
        IsShown = false;
        OnHide();
        view!.OnHide();
        view.Object.Active = false;
    }

    public virtual void CloseWindow()
    {
        IsClosing = true;
        try
        {
            if (IsShown) HideWindow();
        }
        finally
        {
            view?.Object.Destroy();
            view = null;
            IsClosing = false;
        }
    }

    public virtual void StashWindow() => guiController.StashPresenter(this);
    public virtual void UnStashWindow() => guiController.UnStashPresenter(this, true);

    public virtual void SetViewPosition(Vector2 anchoredPosition) => view!.Rect.AnchoredPosition = anchoredPosition;
    public virtual RectTransform? GetView() => view?.Rect;
    public virtual RectTransform? GetViewParent() => view?.Object.Parent?.Rect;
    public virtual void SetViewParent(RectTransform? parent, bool worldPositionsStay) => view!.Object.MoveTo(parent?.Object, worldPositionsStay);

    /// <summary>Here a window listens to its view, and stops listening when it is hidden.</summary>
    protected virtual void OnShow() { }
    protected virtual void OnHide() { }

    /// <summary>A restart closes every window that does not say otherwise.</summary>
    protected virtual void OnRestart()
    {
        if (view != null) CloseWindow();
    }

    async Task<bool> Load(CancellationToken token)
    {
        IsLoading = true;
        bool isBusy = !Flags.HasFlag(UIFlags.NoThrobber);
        if (isBusy) guiController.SetThrobber(this);
        try
        {
            token.ThrowIfCancellationRequested();
            // Opened anew, a window begins anew.
            if (view != null) CloseWindow();
            view = Assetry.TryInstantiate<T>(Key, guiController.GetRoot(Layer)?.Object, diContainer);
            if (view == null)
            {
                EngineConsole.LogError($"Failed to load window '{Key}': It has no {typeof(T).Name}");
                return false;
            }
            if (Flags.HasFlag(UIFlags.CloseAlready)) guiController.CloseAlready(this);
            view.Fill().Object.Active = false;
            return true;
        }
        finally
        {
            if (isBusy) guiController.RemoveThrobber(this);
            IsLoading = false;
        }
    }
}
