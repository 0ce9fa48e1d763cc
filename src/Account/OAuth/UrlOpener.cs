using System.Diagnostics;
using Engine;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.OAuth;

public interface IUrlOpener
{
    void OpenUrl(string url);
}

/// <summary>Opens a page in the player's browser.</summary>
public sealed class UrlOpener(SystemEvents system) : IUrlOpener, IDefaultBindGlobal
{
    /// <summary>
    /// Whether a game that runs in an editor lets the operating system open the page first, and the engine only if that fails.
    /// </summary>
    public static bool USE_START_COMMAND_FOR_WIN_DESKTOP { get; set; } = true;

    public void OpenUrl(string url)
    {
        if (KinlayEngineUtils.IsEditor && USE_START_COMMAND_FOR_WIN_DESKTOP) OpenWithStartCommand(url).Forget();
        else OpenWithEngine(url);
    }

    async Task OpenWithStartCommand(string url)
    {
        Log.Trace("The address is opened by the system's start command");
        try
        {
            using var process = Process.Start(new ProcessStartInfo(url) { UseShellExecute = true, WindowStyle = ProcessWindowStyle.Hidden });
            if (process != null) await process.WaitForExitAsync();
            int exitCode = process?.ExitCode ?? 0;
            Log.Trace(exitCode == 0 ? "The start command has succeeded" : $"The start command has ended with {exitCode}");
            if (exitCode == 0) return;
        }
        catch (SystemException error)
        {
            Log.Error("The start command has failed: " + error.Message);
        }
        OpenWithEngine(url);
    }

    void OpenWithEngine(string url)
    {
        Log.Trace("The address is opened by the engine");
        system.Open(url);
    }
}
