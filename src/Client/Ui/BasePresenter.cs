namespace Halden.Ui;

/// <summary>A window that the window manager knows while it is shown: it counts for the top bar, for what covers what and for closing all.</summary>
public abstract class BasePresenter<T> : SimplePresenter<T> where T : BaseView
{
    public override void ShowWindow()
    {
        base.ShowWindow();
        guiController.RegisterPresenter(this);
    }

    public override void HideWindow()
    {
        guiController.UnregisterPresenter(this);
        base.HideWindow();
    }

    public override void CloseWindow()
    {
        guiController.ForgetStashed(this);
        base.CloseWindow();
    }
}
