using System.Diagnostics;
using Engine;
using Gallery;
using Halden.Ui;
using Quillfen.Stratum.Events;

namespace Bench.Client;

/// <summary>
/// The slowest first opening of a window, without drawing. The gallery's exhibits open them with their sample data.
/// An opening counts from the window before it, or from the begin of its frame, to the end of that frame. Peer: our limit.
/// </summary>
sealed class WindowOpenTime : IMeasure
{
    readonly Dictionary<Type, double> times = [];

    public string Name => "window.open.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        Rehearse();
        Play(Exhibit.All.Single(exhibit => exhibit.Name == "home"));
        times.Clear(); // The menu's very first opening is behind the splash, and part of menu.start.
        foreach (var exhibit in Exhibit.All)
        {
            var windows = exhibit.Method.GetParameters().Select(parameter => parameter.ParameterType).Where(typeof(IPresenter).IsAssignableFrom);
            if (!windows.All(times.ContainsKey)) Play(exhibit);
        }
        return (times.Values.Max(), 50);
    }

    /// <summary>As the program does while its player signs in.</summary>
    static void Rehearse()
    {
        using var game = new MenuGame();
        game.App.Screen.Rehearse();
        // Both background threads have to get here.
        var done = new Barrier(3);
        Background.Run(() => done.SignalAndWait());
        Background.Run(() => done.SignalAndWait());
        done.SignalAndWait();
    }

    void Play(Exhibit exhibit)
    {
        using var game = new MenuGame();
        var gui = game.App.Scope.Get<GuiController>();
        Dictionary<Type, long> opened = [];
        long mark = 0;
        game.App.Scope.Get<EventDispatcher>().Subscribe<OnGUILayersChanged>(() =>
        {
            if (gui.GetCurrentPresenter(topBar: false) is { } window) opened.TryAdd(window.GetType(), mark);
            mark = Stopwatch.GetTimestamp();
        });

        GC.Collect();
        for (int frame = 0; frame < 30; frame++)
        {
            mark = Stopwatch.GetTimestamp();
            if (frame == 0) game.App.Loop.Try(exhibit.Show, game.App);
            game.Frame();
            foreach (var (window, start) in opened) times.TryAdd(window, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
    }
}
