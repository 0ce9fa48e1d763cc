using Engine;
using Halden.Ui.Settings;

namespace Halden.Ui.Widgets;

/// <summary>Beside a button: a click opens the settings.</summary>
public sealed class SettingsButton : Component
{
    [ZInject] readonly SettingsPresenter settingsPresenter = null!;

    protected override void Enabled() => Object.Get<Button>()!.Clicked += Click;
    protected override void Disabled() => Object.Get<Button>()!.Clicked -= Click;

    void Click() => settingsPresenter.LoadAndShowWindow(Object.Life).Forget();
}
