using System.Text;
using Engine;
using Quillfen.Stratum;
using Quillfen.Stratum.Logging;

namespace Halden.App;

/// <summary>Writes every line of the console into the file that follows "logs" on the command line.</summary>
public sealed class LogController(GameSettings settings) : IInitializable, IDisposable
{
    StreamWriter? logWriter;

    public void Initialize()
    {
        if (settings.logToFile) CreateLogWriter(GetPath());
    }

    public void Dispose() => DestroyLogWriter();

    public static string GetPath()
    {
        string[] arguments = Environment.GetCommandLineArgs();
        int index = Array.IndexOf(arguments, "logs", 1);
        return index < 0 ? "" : arguments.ElementAtOrDefault(index + 1) ?? "";
    }

    public void CreateLogWriter(string path)
    {
        if (string.IsNullOrEmpty(path)) return;
        Try(() => logWriter = new(path, append: false, new UTF8Encoding(false)));
        if (logWriter != null) EngineConsole.Received += OnLogReceived;
    }

    public void DestroyLogWriter()
    {
        if (logWriter is not { } ended) return;
        EngineConsole.Received -= OnLogReceived;
        logWriter = null;
        Try(ended.Dispose);
    }

    void OnLogReceived(string logString, string stackTrace, ConsoleLineKind type) => Try(() =>
    {
        logWriter!.Write($"[{MainThread.Time.GetLocalNow().DateTime}] {type.ToString()[0]} {logString}\n{stackTrace}\n");

        // What comes after an exception may never be written.
        if (type == ConsoleLineKind.Exception) logWriter.Flush();
    });

    /// <summary>On a full disk or a wrong path the log ends, and the game goes on.</summary>
    void Try(Action use)
    {
        try
        {
            use();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineConsole.Received -= OnLogReceived;
            logWriter = null;
            EngineConsole.LogError($"The log given by \"logs\" ends here: {error.Message}");
        }
    }
}
