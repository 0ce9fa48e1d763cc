using System.Text;
using Engine;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.App;

/// <summary>Tells the game what the system tells the program, and keeps the times of the start.</summary>
public sealed class ApplicationWatcherService : IInitializable, IDisposable
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly SystemEvents system = null!;
    [ZInject] readonly Clock clock = null!;
    readonly OrderedDictionary<string, double> watchTime = [];

    public void Initialize()
    {
        system.FocusChanged += OnFocus;
        system.Quitting += OnQuit;
    }

    public void Dispose()
    {
        system.FocusChanged -= OnFocus;
        system.Quitting -= OnQuit;
    }

    /// <summary>Marks how far the start has come.</summary>
    public static void WatchTime(string id)
    {
        var watcher = TheGame.GetClass<ApplicationWatcherService>();
        watcher.watchTime[id] = watcher.clock.Real;
    }

    public static void WatchComplete()
    {
        var text = new StringBuilder("Loading performance log");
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

    void OnQuit()
    {
        EngineConsole.Log("OnApplicationQuit");
        eventDispatcher.Trigger<OnApplicationQuit>();
    }
}
