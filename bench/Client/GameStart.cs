using System.Diagnostics;
using Engine;

namespace Bench.Client;

/// <summary>From the start of the built program, that of its local server included, to a line of its log. Peer: our limit.</summary>
abstract class GameStart(string line, double limit) : IMeasure
{
    // Ports of our own, so that nobody who plays here meets us; another one for each start, since a server outlives its game.
    static int port = 18100;

    public abstract string Name { get; }
    public string Unit => "s";

    public (double, double?) Take(Watch watch) => (Enumerable.Range(0, 4).Min(_ => Start()), limit);

    protected virtual void Prepare(PlayerFolder player) { }

    double Start()
    {
        var folder = Directory.CreateTempSubdirectory("bench");
        Prepare(new(folder.FullName));
        long start = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), ["--data", folder.FullName, "--server", $"http://127.0.0.1:{port++}/"]) { RedirectStandardOutput = true })!;
        try
        {
            while (game.StandardOutput.ReadLine() is { } said)
                if (said == line) return Stopwatch.GetElapsedTime(start).TotalSeconds;
            throw new InvalidOperationException($"The game ended before \"{line}\".");
        }
        finally
        {
            game.Kill();
            game.WaitForExit();
            folder.Delete(recursive: true);
        }
    }
}

sealed class StartPicture() : GameStart("First picture", 1)
{
    public override string Name => "start.picture";
}

/// <summary>For somebody who has played before: a new player has two questions to answer first.</summary>
sealed class MenuStart() : GameStart("=== MAIN MENU STATE ===", 3)
{
    public override string Name => "menu.start";

    protected override void Prepare(PlayerFolder player) =>
        player.WriteText("preferences.json", """{"gdpr": 1, "MarloGdprAccepted": 1, "KINCONNECT_PROVIDER_SAVE_KEY": 10}""");
}
