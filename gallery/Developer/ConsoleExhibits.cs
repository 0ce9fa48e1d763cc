/*
 * Opens the developer console, or its log, in the states that are to be pictured. Open shows the
 * main window first, then the console over it, and hands back the console's view. Ask builds on
 * Open and clicks one function of the console by its name, so an exhibit for another input needs
 * only that name. The log has a presenter of its own and goes through neither.
 */
using Engine;
using Halden.App;
using Halden.Developer.Log;
using Halden.Developer.Panel;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Gallery.Developer;

static class ConsoleExhibits
{
    [Exhibit("console", typeof(DebugView))]
    static Task Details(Scope scope) => Open(scope);

    [Exhibit("console_compact")]
    static async Task Compact(Scope scope, Preferences preferences)
    {
        // Both preferences are set before Open, so that the console finds them when it loads.
        preferences.Set("debug_compact_mode", 1);
        preferences.Set("debug_history", """["Slots","Set Rating","Toggle Ads Always Available"]""");
        await Open(scope);
    }

    [Exhibit("console_number")]
    static Task Number(Scope scope) => Ask(scope, "Set Rating");

    [Exhibit("console_money")]
    static Task Money(Scope scope) => Ask(scope, "Set Money");

    [Exhibit("console_buttons")]
    static Task Buttons(Scope scope) => Ask(scope, "Set language");

    [Exhibit("console_dropdown")]
    static Task Dropdown(Scope scope) => Ask(scope, "Add Card Exp");

    [Exhibit("console_missions")]
    static Task Missions(Scope scope) => Ask(scope, "Run Scenario");

    [Exhibit("console_log", typeof(LogView))]
    static Task Log(LogPresenter presenter, GameSettings settings)
    {
        settings.connectionSettings.debug = 1;
        // The amounts run from "0 to 1" up to "9 to 10" and start over, so the forty lines hold
        // ten different texts, four times over.
        for (int mana = 0; mana < 40; mana++) EngineConsole.Log($"Changed mana from {mana % 10} to {mana % 10 + 1} (delta 1) for 1001");
        return presenter.LoadAndShowWindow(default);
    }

    static async Task<DebugView> Open(Scope scope)
    {
        await scope.Get<MainPresenter>().LoadAndShowWindow(default);
        var presenter = scope.Get<DebugPresenter>();
        await presenter.LoadAndShowWindow(default);
        return presenter.GetView()!.Object.Get<DebugView>()!;
    }

    static async Task Ask(Scope scope, string function)
    {
        var view = await Open(scope);
        // Single throws when no function, or more than one, has this name, so a renamed function
        // fails here and not in a wrong picture.
        view.OnWidgetClick(view.GetFunctions().Single(widget => widget.Name == function));
    }
}
