using System.Diagnostics;
using System.Text.RegularExpressions;
using Engine;
using Halden.SignIn;
using Quillfen.Kinlay.Backend;

namespace Tests;

/// <summary>The built program with a local server of its own, started by a guest who has agreed to everything or by somebody new.</summary>
sealed class GameProcess : IDisposable
{
    const string placeFile = "window.txt";
    readonly DirectoryInfo files = Directory.CreateTempSubdirectory("game");
    readonly Process process;

    /// <param name="port">The port of a server that nobody has started yet.</param>
    /// <param name="display">The X server that shows the game; by default that of this process.</param>
    /// <param name="place">Where the last game has left the window, as its file says it; by default the window fits the screen.</param>
    /// <param name="switches">Further ones for the program.</param>
    public GameProcess(int port, string? display = null, string? place = null, params string[] switches)
    {
        var player = new PlayerFolder(PlayerPath);
        player.WriteText("preferences.json", $$"""{"{{MarloGdprStorage.ACCEPTED_PLAYER_PREF_KEY}}":1,"{{KinlayConnect.providerSaveKey}}":10}""");
        if (place != null) player.WriteText(placeFile, place);
        process = Start(port, display, switches);
    }

    GameProcess(int port, string display) => process = Start(port, display, []);

    /// <summary>The game's process. Its server has another one.</summary>
    public Process Process => process;

    /// <summary>The lines of its log that tell of an error or an exception.</summary>
    public IEnumerable<string> Errors =>
        File.ReadLines(Path.Combine(PlayerPath, "game.log")).Where(line => line.Split(' ') is [_, _, "Error:" or "Exception:", ..]);

    public string Place => File.ReadAllText(Path.Combine(PlayerPath, placeFile));

    string PlayerPath => Path.Combine(files.FullName, "player");

    /// <summary>Starts the game with nothing in the player's folder, and nothing in the server's.</summary>
    public static GameProcess StartFirstTime(int port, string display) => new(port, display);

    /// <summary>Reads on until the game says something.</summary>
    public void Await(string wanted) => Await(line => line == wanted, wanted);

    public void AwaitMatch(string pattern) => Await(new Regex(pattern).IsMatch, pattern);

    public void Dispose()
    {
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
        files.Delete(recursive: true);
    }

    void Await(Func<string, bool> isWanted, string wanted)
    {
        while (process.StandardOutput.ReadLine() is { } line)
            if (isWanted(line)) return;
        throw new InvalidOperationException($"The game ended before it said \"{wanted}\".");
    }

    Process Start(int port, string? display, string[] switches)
    {
        string[] arguments = ["--verbose", "--data", PlayerPath, "--server", $"http://127.0.0.1:{port}/", .. switches];
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Game"), arguments) { RedirectStandardOutput = true };
        start.Environment["XDG_DATA_HOME"] = files.FullName; // There the server keeps its players.
        start.Environment["http_proxy"] = "http://127.0.0.1:9"; // A proxy that leads nowhere must not stand between the two.
        start.Environment["no_proxy"] = start.Environment["NO_PROXY"] = "";
        start.Environment["LC_ALL"] = "ru_RU.UTF-8"; // The game begins in the computer's language, and the tests hear which.
        if (display != null) start.Environment["DISPLAY"] = display;
        return Process.Start(start)!;
    }
}
