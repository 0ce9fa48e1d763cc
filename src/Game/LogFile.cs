using Quillfen.Stratum.Logging;

namespace Game;

/// <summary>
/// The whole log of the process, from all its threads. A file that has reached the limit replaces the one that ends
/// in ".old", so the two together hold about twice the limit at most.
/// </summary>
/// <param name="limit">In bytes.</param>
sealed class LogFile(string path, long limit = 4 << 20)
{
    readonly Lock gate = new();

    /// <summary>From now on every line goes into the file, and the console shows only warnings and errors unless verbose.</summary>
    public void Attach(bool isVerbose) => EngineConsole.Output = (text, stackTrace, kind) =>
    {
        Write(text, stackTrace, kind);
        if (isVerbose || kind != ConsoleLineKind.Log) EngineConsole.Print(text, stackTrace, kind);
    };

    public void Write(string text, string stackTrace, ConsoleLineKind kind)
    {
        string entry = $"{TimeProvider.System.GetLocalNow():yyyy-MM-dd HH:mm:ss.fff} {kind}: {text}\n{stackTrace}".TrimEnd();
        lock (gate)
        {
            try
            {
                var file = new FileInfo(path);
                if (file.Exists && file.Length >= limit) File.Move(path, path + ".old", overwrite: true);
                File.AppendAllText(path, entry + "\n");
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // A full disk costs the line, not the game.
            }
        }
    }
}
