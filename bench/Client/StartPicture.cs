using System.Diagnostics;

namespace Bench.Client;

/// <summary>From the start of the built program to its first picture, for a new player. Peer: our limit.</summary>
sealed class StartPicture : IMeasure
{
    // Its own, so that nobody who plays here meets it.
    const string server = "http://127.0.0.1:18100/";

    public string Name => "start.picture";
    public string Unit => "s";

    public (double, double?) Take(Watch watch) => (Enumerable.Range(0, 4).Min(_ => Start()), 1);

    static double Start()
    {
        var player = Directory.CreateTempSubdirectory("bench");
        long start = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), ["--data", player.FullName, "--server", server]) { RedirectStandardOutput = true })!;
        try
        {
            while (game.StandardOutput.ReadLine() is { } line)
                if (line == "First picture") return Stopwatch.GetElapsedTime(start).TotalSeconds;
            throw new InvalidOperationException("The game ended without a picture.");
        }
        finally
        {
            game.Kill();
            game.WaitForExit();
            player.Delete(recursive: true);
        }
    }
}
