using Engine;

namespace Halden.Ui.Widgets;

/// <summary>Stands beside a button, on the same object, and answers its clicks.</summary>
public abstract class ButtonAction : Component
{
    protected override void Enabled() => Object.Get<Button>()!.Clicked += Click;
    protected override void Disabled() => Object.Get<Button>()!.Clicked -= Click;

    protected abstract void Click();
}
