/*
 * Opens windows of the main menu through their own presenters, which the methods receive as
 * parameters. An exhibit ends its setup when the returned task ends. The mascots need two
 * presenters, since they appear over the main window.
 */
using Halden.Match.FindMatch;
using Halden.Scenarios.Mascot;
using Halden.Ui.Home;
using Halden.Ui.Main;

namespace Gallery.Ui;

static class Menu
{
    [Exhibit("home", typeof(HomeView), typeof(MainView))]
    static Task Home(MainPresenter presenter) => presenter.LoadAndShowWindow(default);

    [Exhibit("find_match", typeof(FindMatchView))]
    static Task FindMatch(FindMatchPresenter presenter) => presenter.LoadAndShowWindow(default);

    [Exhibit("mascot", typeof(MascotView))]
    static async Task Mascot(MainPresenter main, MascotPresenter presenter)
    {
        // The main window has to be there first; the await keeps the mascot from being shown
        // before it.
        await main.LoadAndShowWindow(default);
        await presenter.SafeLoadAndShowWindow("tip_1", showTimer: false, -1, default);
    }

    [Exhibit("mascot_mini", typeof(MiniMascotView))]
    static async Task SmallMascot(MainPresenter main, MascotPresenter presenter)
    {
        // Same order as for the large mascot; the scale-like .6f and raycast pick another overload
        // of the same method.
        await main.LoadAndShowWindow(default);
        await presenter.SafeLoadAndShowWindow("tip_2", .6f, raycast: false, -1, default);
    }
}
