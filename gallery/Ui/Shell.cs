using Halden.Ui.HardUpdate;
using Halden.Ui.Load;
using Halden.Ui.Oops;
using Halden.Ui.Splash;
using Quillfen.Kinlay.Common;

namespace Gallery.Ui;

static class Shell
{
    [Exhibit("splash", After = 3)]
    static async Task Splash(SplashPresenter presenter)
    {
        await presenter.LoadWindow(default);
        presenter.ShowProgress(true, .5f);
    }

    [Exhibit("splash_login")]
    static async Task Login(SplashPresenter presenter)
    {
        await Splash(presenter);
        await presenter.ShowLoginOptions(ProviderType.Google, default);
    }

    [Exhibit("load", After = 3)]
    static Task Load(LoadPresenter presenter) => presenter.TryLoadAndShowWindow(default);

    [Exhibit("oops")]
    static Task Oops(OopsPresenter presenter) => presenter.TryShowWindow(OopsReasonEnum.Network, "message", "type", "area", default);

    [Exhibit("hard_update")]
    static Task HardUpdate(HardUpdatePresenter presenter) => presenter.LoadAndShowWindow(HardUpdatePresenter.HardUpdateResult.ShowSoft, default);
}
