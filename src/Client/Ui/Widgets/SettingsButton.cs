using Engine;
using Halden.Ui.Settings;

namespace Halden.Ui.Widgets;

/// <summary>Beside a button: a click opens the settings.</summary>
public sealed class SettingsButton : ButtonAction
{
    [ZInject] readonly SettingsPresenter settingsPresenter = null!;

    protected override void Click() => settingsPresenter.LoadAndShowWindow(Object.Life).Forget();
}
