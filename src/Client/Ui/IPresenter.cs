using System.Numerics;
using Engine;

namespace Halden.Ui;

/// <summary>A window as the window manager and other features see it.</summary>
public interface IPresenter
{
    bool TopBarHasMenu { get; }
    bool IsShown { get; }
    bool IsLoading { get; }
    bool IsClosing { get; }
    TopBarModeEnum TopBarMode { get; }
    UIFlags Flags { get; }
    UILayerEnum Layer { get; }

    /// <summary>Makes the view, still hidden; false when it is loading already or cannot be made.</summary>
    Task<bool> LoadWindow(CancellationToken token);
    void CloseWindow();
    void ShowWindow();
    void HideWindow();
    void StashWindow();
    void UnStashWindow();
    void SetViewPosition(Vector2 anchoredPosition);
    RectTransform? GetView();
    RectTransform? GetViewParent();
    void SetViewParent(RectTransform? parent, bool worldPositionsStay);
}
