/*
 * Opens the settings window and closes it when its view raises onClose.
 */
using Engine;

namespace Halden.Ui.Settings;

public sealed class SettingsPresenter : BasePresenter<SettingsView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.Animation;
    protected override string Key => settings.settings;

    /// <summary>
    /// Does nothing while there is no view, and nothing is remembered for the next one.
    /// </summary>
    public void SetAlreadyLogin() => view?.ShowAccount();

    protected override void OnShow() => view!.onClose += CloseWindow;
    protected override void OnHide() => view!.onClose -= CloseWindow;
}
