using System.Diagnostics;
using Engine;
using Halden.SignIn;
using Quillfen.Kinlay.Backend;

namespace Bench.Client;

/// <summary>From the start of the built program, with its local server, for a guest who has agreed to everything. Peers: our limits.</summary>
abstract class ProgramStart(string name, double limit, Func<(double Picture, double Menu), double> choose) : IMeasure
{
    const int starts = 3;
    static readonly Lazy<(double Picture, double Menu)[]> times = new(() => [.. Enumerable.Range(18100, starts).Select(Start)]);

    public string Name => name;
    public string Unit => "s";

    public (double, double?) Take(Watch watch) => (times.Value.Min(choose), limit);

    /// <param name="port">Of a server that nobody has started yet.</param>
    static (double, double) Start(int port)
    {
        var files = Directory.CreateTempSubdirectory("bench");
        var player = new PlayerFolder(Path.Combine(files.FullName, "player"));
        player.WriteText("preferences.json", $$"""{"{{MarloGdprStorage.ACCEPTED_PLAYER_PREF_KEY}}":1,"{{KinlayConnect.providerSaveKey}}":10}""");
        long start = Stopwatch.GetTimestamp();
        using var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), ["--data", player.Folder, "--server", $"http://127.0.0.1:{port}/"])
        {
            RedirectStandardOutput = true, Environment = { ["XDG_DATA_HOME"] = files.FullName }, // There the server keeps its players.
        })!;
        try
        {
            return (Until("First picture"), Until("=== MAIN MENU STATE ==="));
        }
        finally
        {
            game.Kill();
            game.WaitForExit();
            files.Delete(recursive: true);
        }

        double Until(string wanted)
        {
            while (game.StandardOutput.ReadLine() is { } line)
                if (line == wanted) return Stopwatch.GetElapsedTime(start).TotalSeconds;
            throw new InvalidOperationException($"The game ended before it said \"{wanted}\".");
        }
    }
}

sealed class StartPicture() : ProgramStart("start.picture", 1, time => time.Picture);
sealed class MenuStart() : ProgramStart("menu.start", 3, time => time.Menu);
