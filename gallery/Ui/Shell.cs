/*
 * Opens the windows met around the start of the game: splash, sign-in, loading, errors, update,
 * consent and the choice between accounts. Each method brings its presenter to one fixed state.
 * Several depend on order, since a window must be loaded, or its data bound, before the next call
 * can show anything. Login builds on Splash and so starts from the same half-filled progress.
 */
using Halden.Net.BadNetworkPopup;
using Halden.SignIn;
using Halden.SignIn.MergeAccounts;
using Halden.Ui.HardUpdate;
using Halden.Ui.Load;
using Halden.Ui.Oops;
using Halden.Ui.Splash;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Common;

namespace Gallery.Ui;

static class Shell
{
    [Exhibit("splash", typeof(SplashView), After = 3)]
    static async Task Splash(SplashPresenter presenter)
    {
        // ShowProgress works on the loaded window, so the load is awaited first. The progress is
        // then held at one half.
        await presenter.LoadWindow(default);
        presenter.ShowProgress(true, .5f);
    }

    [Exhibit("splash_login")]
    static async Task Login(SplashPresenter presenter)
    {
        await Splash(presenter);
        await presenter.ShowLoginOptions(ProviderType.Google, default);
    }

    [Exhibit("load", typeof(LoadView), After = 3)]
    static Task Load(LoadPresenter presenter) => presenter.TryLoadAndShowWindow(default);

    [Exhibit("bad_network_popup", typeof(BadNetworkPopupView))]
    static Task BadNetwork(BadNetworkPopupPresenter presenter) => presenter.LoadAndShowWindow(default);

    [Exhibit("oops", typeof(OopsView))]
    static Task Oops(OopsPresenter presenter) => presenter.TryShowWindow(OopsReasonEnum.Network, "message", "type", "area", default);

    [Exhibit("hard_update", typeof(HardUpdateView))]
    static Task HardUpdate(HardUpdatePresenter presenter) => presenter.LoadAndShowWindow(HardUpdatePresenter.HardUpdateResult.ShowSoft, default);

    [Exhibit("consent")]
    static async Task Consent(SplashPresenter splash, GDPRService service)
    {
        // The splash window is loaded only as the background of the dialog, which is opened
        // without waiting for an answer.
        await splash.LoadWindow(default);
        service.ShowDialog();
    }

    [Exhibit("merge_accounts", typeof(MergeAccountsView))]
    static Task MergeAccounts(MergeAccountsPresenter presenter)
    {
        // The accounts are bound before the window loads, because it has nothing to offer the
        // player without them. Anna's is marked as the current one.
        presenter.Bind([Account(1001, "Anna", 7, 1), Account(1002, "Bert", 3, 0)], isUseLocalData: false);
        return presenter.LoadAndShowWindow(default);
    }

    /// <summary>
    /// Builds an account as the JSON a variant carries. Rating and both currencies follow from the
    /// level, so the accounts differ visibly: level 7 gives 910, 10500 and 280, level 3 gives 390,
    /// 4500 and 120. The id goes in twice, as text for the variant and as a number in the JSON.
    /// </summary>
    static MergeConflictResolutionVariant Account(long id, string nickname, int level, int isCurrent) => new($"{id}", new JObject
    {
        ["user_id"] = id,
        ["nickname"] = nickname,
        ["level"] = level,
        ["rating"] = level * 130,
        ["soft"] = level * 1500,
        ["hard"] = level * 40,
        ["is_current"] = isCurrent,
        ["last_visit"] = 1767000000,
    }, null, null);
}
