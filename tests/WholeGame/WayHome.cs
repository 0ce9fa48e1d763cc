using Engine;
using Gallery.Scenarios;
using Halden.App.States;
using Halden.Data;
using Halden.Scenarios.Hand;
using Halden.Scenarios.Overlay;
using Halden.Ui;
using Halden.Ui.HardUpdate;
using Halden.Ui.Main;

namespace Tests;

/// <summary>A sensible player takes over from wherever the game stands: he obeys lessons, sits matches out, and closes windows.</summary>
static class WayHome
{
    /// <summary>In seconds: enough for all lessons, and the longest match after them.</summary>
    const int patience = 15 * 60;

    /// <summary>The ways out of the windows that Escape does not close, or from which it does not lead home.</summary>
    static readonly string[] exits =
    [
        "neutralButton", "guestLogin", "restartButton", "endGameButton", "freezeGameButton", "TrainingView/endButton",
        "MergeAccountsView/chooseBtn", "MergeAccountsView/first",
    ];

    /// <summary>Ends on the home page, when nothing has come up for some seconds and BATTLE can be clicked.</summary>
    public static void GoHome(this HeadlessGame game)
    {
        const int calmEnough = 4, longEnough = 30;
        int calm = 0;
        for (int second = 0; second < patience && calm < calmEnough; second++)
        {
            game.Run(1);
            calm = IsHome(game) ? calm + 1 : 0;
            if (calm == 0) TakeStep(game);
            if (second % longEnough == longEnough - 1) game.App.Keyboard.Edit(EditCommand.Escape); // A hint may point at what a window covers.
        }
        if (calm == calmEnough) return;
        game.Save("no_way_home");
        Assert.Fail($"No way leads home from {game.OpenWindows().Names()}; busy: {game.Get<GuiController>().IsBusy}.");
    }

    /// <summary>Goes only a part of the way.</summary>
    public static void HeadHome(this HeadlessGame game, int seconds)
    {
        for (int second = 0; second < seconds; second++)
        {
            game.Run(1);
            TakeStep(game);
        }
    }

    static bool IsHome(HeadlessGame game) =>
        game.Get<GlobalStateController>().IsInMainMenu && game.Get<MainPresenter>().IsTab(MainScrollTabEnum.Home)
        && game.App.Pointers.IsEnabled && !IsTaught(game) && game.CanClick("HomeView/startButton");

    static bool IsTaught(HeadlessGame game) =>
        game.Root.GetBelow<TutorialHandView>().Any() || game.Get<TutorialPresenter>().CatchesTaps
        || new SamplePupil(game.App).MarkedCell != null;

    static void TakeStep(HeadlessGame game)
    {
        if (game.Has(nameof(HardUpdateView)) && !game.Has("laterButton")) game.KillClient(); // It is meant to have no way out.
        else if (IsTaught(game) && game.Get<PlatformWindows>().Top == null) new SamplePupil(game.App).Obey();
        else if (exits.FirstOrDefault(game.CanClick) is { } exit) game.Click(exit);
        else
        {
            game.App.Keyboard.Edit(EditCommand.Escape);
            if (game.CanClick("tab_home")) game.Click("tab_home");
        }
    }
}
