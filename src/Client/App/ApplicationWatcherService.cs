/*
 * Listens to the system's events between Initialize and Dispose and passes them on through the
 * dispatcher, a focus change as two events in a fixed order. A sleep is passed on as a pause and
 * its end, and may then lead to a restart or, in a running match, to an error window. Apart from
 * this, the static methods look up the registered instance and collect in it the times of the
 * start, which WatchComplete logs.
 */
using System.Text;
using Engine;
using Halden.App.States;
using Halden.Match;
using Halden.Net;
using Halden.Services.Ads.Practice;
using Halden.Ui.Oops;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.App;

/// <summary>Tells the game what the system tells the program, begins anew after a long pause, and keeps the times of the start.</summary>
public sealed class ApplicationWatcherService : IInitializable, IDisposable
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly SystemEvents system = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly GameSettings settings = null!;
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly IQvServerFacade metaServer = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    [ZInject] readonly PracticeFilms films = null!;
    readonly OrderedDictionary<string, double> watchTime = [];

    public void Initialize()
    {
        system.FocusChanged += OnFocus;
        system.Slept += OnSlept;
        system.Quitting += OnQuit;
    }

    public void Dispose()
    {
        system.FocusChanged -= OnFocus;
        system.Slept -= OnSlept;
        system.Quitting -= OnQuit;
    }

    /// <summary>Marks how far the start has come.</summary>
    public static void WatchTime(string id)
    {
        var watcher = TheGame.GetClass<ApplicationWatcherService>();
        // A repeated id gets the new time but keeps its first place in the order, so the
        // difference on the line after it can come out negative.
        watcher.watchTime[id] = watcher.clock.Real;
    }

    public static void WatchComplete()
    {
        var text = new StringBuilder("Loading performance log");
        // The first time is measured from zero: times 1.2 and 3.5 are logged as 1.2 (1.2) and 3.5
        // (2.3).
        double last = 0;
        foreach (var (id, time) in TheGame.GetClass<ApplicationWatcherService>().watchTime)
        {
            text.Append($"\nid:  {id}\nTime:  {time:0.###} ({time - last:0.###})");
            last = time;
        }
        EngineConsole.Log(text.ToString());
    }

    void OnFocus(bool hasFocus)
    {
        EngineConsole.Log($"OnApplicationFocusPre {hasFocus}");
        eventDispatcher.Trigger(new OnAppFocusPre(hasFocus));
        EngineConsole.Log($"OnApplicationFocus {hasFocus}");
        eventDispatcher.Trigger(new OnAppFocus(hasFocus));
    }

    void OnSlept(TimeSpan pause)
    {
        OnPause(true);
        OnPause(false);
        // With a limit of 10, a pause of exactly 10 seconds ends here and one of 10.5 goes on;
        // without the main connection no pause does.
        if (!metaServer.IsMainConnected || pause.TotalSeconds <= settings.holdRestartTime) return;
        EngineConsole.Log($"Reset on time out {pause.TotalSeconds}");
        if (TheGame.TryGetClass<GameController>() is { IsGameRunning: true })
            oopsPresenter.TryShowWindow(OopsReasonEnum.Default, "game invalid", "init", "application watcher", default).Forget();
        else globalStateController.Restart();
    }

    void OnPause(bool pauseStatus)
    {
        EngineConsole.Log($"OnApplicationPause {pauseStatus}");
        eventDispatcher.Trigger(new OnAppPause(pauseStatus));
        films.IsApplicationPaused = pauseStatus;
    }

    void OnQuit()
    {
        EngineConsole.Log("OnApplicationQuit");
        eventDispatcher.Trigger<OnApplicationQuit>();
    }
}
