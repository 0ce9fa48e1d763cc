using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Quillfen.Stratum.Logging;
using Raylib_cs;

namespace Engine;

/// <summary>Takes what the window's library has to complain of into the game's log.</summary>
static unsafe partial class WindowLog
{
    public static void Attach()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Hear);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* format, sbyte* values)
    {
        string message = Logging.GetLogMessage((nint)format, (nint)values);
        if (FindMissing(message) is { } missing)
        {
            EngineConsole.LogError(missing);
            Environment.Exit(1); // The library would go on without a window, and crash.
        }
        EngineConsole.LogWarning(message);
    }

    /// <summary>Why no window can open on this machine; null when the message reports something less serious.</summary>
    static string? FindMissing(string message)
    {
        const string noApi = "65542", noVersion = "65543", noFormat = "65545", noPlatform = "65550";
        if (message.Contains("Failed to determine Monitor")) return "There is no monitor for the game: none is connected and switched on.";
        var error = GlfwError().Match(message);
        string reason = error.Groups["reason"].Value;
        return error.Groups["code"].Value switch
        {
            noPlatform => $"There is no display for the game. It needs an X server; on Wayland, Xwayland. ({reason})",
            noApi or noVersion or noFormat => $"The graphics driver has no OpenGL 3.3, which the game needs. ({reason})",
            _ => null,
        };
    }

    [GeneratedRegex("^GLFW: Error: (?<code>[0-9]+) Description: (?<reason>.*)")]
    private static partial Regex GlfwError();
}
