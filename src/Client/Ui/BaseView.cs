using Engine;

namespace Halden.Ui;

/// <summary>The visible half of a window. Its presenter makes it when the window loads and destroys it when it closes.</summary>
public abstract class BaseView : Widget, IWindow
{
    /// <summary>The way out of the window, and its main answer.</summary>
    public virtual Button? EscapeButton => null;
    public virtual Button? EnterButton => null;

    public virtual void OnShow() { }
    public virtual void OnHide() { }
}
