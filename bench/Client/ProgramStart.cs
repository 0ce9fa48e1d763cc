using System.Diagnostics;
using Tests;

namespace Bench.Client;

/// <summary>
/// From the start of the built program and its local server. The guest has agreed to everything, but has no account and
/// no data files yet. Peers: our limits.
/// </summary>
abstract class ProgramStart(string name, double limit, Func<(double Picture, double Menu), double> choose) : IMeasure
{
    const int starts = 3;
    static readonly Lazy<(double Picture, double Menu)[]> times = new(() => [.. Enumerable.Range(18100, starts).Select(Start)]);

    public string Name => name;
    public string Unit => "s";

    public (double, double?) Take(Watch watch) => (times.Value.Min(choose), limit);

    static (double, double) Start(int port)
    {
        long start = Stopwatch.GetTimestamp();
        using var game = new GameProcess(port);
        return (Until("First picture"), Until("=== MAIN MENU STATE ==="));

        double Until(string line)
        {
            game.Await(line);
            return Stopwatch.GetElapsedTime(start).TotalSeconds;
        }
    }
}

sealed class StartPicture() : ProgramStart("start.picture", 1, time => time.Picture);
sealed class MenuStart() : ProgramStart("menu.start", 1.5, time => time.Menu);
