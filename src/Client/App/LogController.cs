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
        var arguments = Environment.GetCommandLineArgs();
        int index = Array.IndexOf(arguments, "logs", 1);
        return index < 0 ? "" : arguments.ElementAtOrDefault(index + 1) ?? "";
    }

    public void CreateLogWriter(string path)
    {
        if (string.IsNullOrEmpty(path)) return;
        logWriter = new(path, append: false, new UTF8Encoding(false));
        EngineConsole.Received += OnLogReceived;
    }

    public void DestroyLogWriter()
    {
        if (logWriter == null) return;
        EngineConsole.Received -= OnLogReceived;
        logWriter.Dispose();
        logWriter = null;
    }

    void OnLogReceived(string logString, string stackTrace, ConsoleLineKind type)
    {
        logWriter!.Write($"[{MainThread.Time.GetLocalNow().DateTime}] {type.ToString()[0]} {logString}\n{stackTrace}\n");

        // What comes after an exception may never be written.
        if (type == ConsoleLineKind.Exception) logWriter.Flush();
    }
}
