using System.Diagnostics;

namespace Engine;

/// <summary>The program that is running, to be started once more.</summary>
public static class OwnProgram
{
    /// <summary>Its file, after that of "dotnet" when it was started as "dotnet Game.dll".</summary>
    public static string[] Command => Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet"
        ? [Environment.ProcessPath!, Environment.GetCommandLineArgs()[0]]
        : [Environment.ProcessPath!];

    /// <summary>When the program last changed. A build that changes it writes that file first.</summary>
    public static DateTime LastBuild => File.GetLastWriteTimeUtc(Path.Combine(AppContext.BaseDirectory, "last.build"));

    /// <summary>
    /// Starts the program once more, beside this one. Closing a console on Windows ends all programs that share it, so
    /// the new one gets its own, which is hidden.
    /// </summary>
    public static ProcessStartInfo Beside(params IEnumerable<string> arguments) =>
        new(Command[0], [.. Command[1..], .. arguments]) { CreateNoWindow = true };
}
