namespace Quillfen.Stratum.Logging;

/// <summary>Joins the console and the log manager: each gets what the other one hears, and nothing twice.</summary>
/// <param name="stacktraceLogLevel">From this level on, lines of the console are logged with their stack trace.</param>
public class EngineLogHandler(LogLevel stacktraceLogLevel) : ILogHandler
{
    string? lastEngineLog;

    public void Init() => EngineConsole.Received += HandleEngineLog;
    public void Uninit() => EngineConsole.Received -= HandleEngineLog;

    public void Log(string tag, LogLevel logLevel, string message)
    {
        if (message == lastEngineLog)
        {
            lastEngineLog = "";
            return;
        }
        Uninit();
        EngineConsole.Log($"[{logLevel}] [{tag}]: {message}", logLevel);
        Init();
    }

    public void HandleEngineLog(string logString, string stackTrace, ConsoleLineKind type)
    {
        var level = TypeToLevel(type);
        lastEngineLog = level >= stacktraceLogLevel ? $"{logString}\n{stackTrace}" : logString;
        EngineLogger.Log(level, lastEngineLog);
    }

    public static ConsoleLineKind LevelToType(LogLevel level) => level switch
    {
        LogLevel.Warning => ConsoleLineKind.Warning,
        LogLevel.Error => ConsoleLineKind.Error,
        LogLevel.Exception => ConsoleLineKind.Exception,
        _ => ConsoleLineKind.Log,
    };

    public static LogLevel TypeToLevel(ConsoleLineKind type) => type switch
    {
        ConsoleLineKind.Error or ConsoleLineKind.Assert => LogLevel.Error,
        ConsoleLineKind.Warning => LogLevel.Warning,
        ConsoleLineKind.Log => LogLevel.Debug,
        ConsoleLineKind.Exception => LogLevel.Exception,
        _ => LogLevel.Undefined,
    };
}
