using System.Diagnostics;
using Game.Scenes;
using Tests;

namespace Bench.Client;

/// <summary>
/// The memory that the built program holds at 540 x 960 while it plays by itself: at most in one whole match, and at home
/// after that and four short ones. Peer: an empty window of the same libraries.
/// </summary>
abstract class ProgramMemory(string name, Func<ProgramMemory.Figures, double> choose) : IMeasure
{
    const int port = 18110, matches = 5;
    const double megabyte = 1 << 20;
    static readonly Lazy<Figures> figures = new(Play);
    static readonly Lazy<double> empty = new(MeasureEmptyWindow);

    public string Name => name;
    public string Unit => "MB";
    public bool TakesMinutes => true;
    protected virtual bool HasPeer => true;

    public (double, double?) Take(Watch watch) => (choose(figures.Value), HasPeer ? empty.Value : null);

    static Figures Play()
    {
        using var game = new GameProcess(port, display: null, place: "0 0 540 960 0", "--scene", "autoplay");
        double peak = 0;
        double[] atHome = new double[matches + 1];
        for (int played = 0; played <= matches; played++)
        {
            game.Await($"{Autoplay.AtHome} {played}");
            game.Process.Refresh();
            atHome[played] = game.Process.WorkingSet64 / megabyte;
            if (played == 1) peak = game.Process.PeakWorkingSet64 / megabyte;
        }
        return new(peak, atHome);
    }

    static double MeasureEmptyWindow()
    {
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Bench"), EmptyWindow.Switch) { RedirectStandardOutput = true };
        using var window = Process.Start(start)!;
        return long.Parse(window.StandardOutput.ReadToEnd().Trim().Split('\n')[^1]) / megabyte;
    }

    /// <param name="AtHome">By the number of matches played.</param>
    internal sealed record Figures(double Peak, double[] AtHome);
}

sealed class MatchMemory() : ProgramMemory("match.memory", figures => figures.Peak);
sealed class MenuMemory() : ProgramMemory("menu.memory", figures => figures.AtHome[^1]);

/// <summary>What each of the last three matches has added; by then the code of a match is compiled.</summary>
sealed class MenuMemoryGrowth() : ProgramMemory("menu.memory.growth", figures => (figures.AtHome[^1] - figures.AtHome[^4]) / 3)
{
    protected override bool HasPeer => false;
}
