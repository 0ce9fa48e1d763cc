using Engine;
using Halden.Common;
using Halden.Services.Audio;

namespace Halden.Ui;

/// <summary>A window that the window manager knows while it is shown: it counts for the top bar, for what covers what and for closing all.</summary>
public abstract class BasePresenter<T> : SimplePresenter<T> where T : BaseView
{
    [ZInject] readonly AudioController audioController = null!;

    public override void ShowWindow()
    {
        if (Layer == UILayerEnum.Popups) audioController.PlaySound(AudioConstant.windowOpen);
        base.ShowWindow();
        if (IsShown) guiController.RegisterPresenter(this);
    }

    public override void HideWindow()
    {
        if (Layer == UILayerEnum.Popups) audioController.PlaySound(AudioConstant.windowClose);
        if (guiController.IsRegistered(this)) guiController.UnregisterPresenter(this);
        base.HideWindow();
    }

    public override void CloseWindow()
    {
        guiController.ForgetStashed(this);
        base.CloseWindow();
    }
}
