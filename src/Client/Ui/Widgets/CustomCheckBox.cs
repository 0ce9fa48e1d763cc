using Engine;
using Halden.Ui.Kit;

namespace Halden.Ui.Widgets;

/// <summary>Stands on a toggle, and shows an object exactly while that is off.</summary>
public sealed class CustomCheckBox(SceneObject back) : Component
{
    Toggle? toggle;

    protected override void Started()
    {
        toggle = Object.Get<Toggle>()!;
        toggle.Changed += Show;
        Show(toggle.IsOn);
    }

    protected override void Destroyed() => toggle?.Changed -= Show;

    void Show(bool isOn) => back.Active = !isOn;
}
