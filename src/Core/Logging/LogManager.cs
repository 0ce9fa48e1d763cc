namespace Quillfen.Stratum.Logging;

/// <summary>Passes the messages of the libraries to whoever keeps or shows them. It filters nothing.</summary>
public class LogManager
{
    readonly List<ILogHandler> logHandlers = [];

    // Each thread may play a game of its own; so tests run side by side.
    [ThreadStatic] static LogManager? instance;

    public static LogManager Instance => instance ??= new();

    public ILogResponsible? LogResponsible;

    public void RegisterLogHandler(ILogHandler logHandler)
    {
        if (logHandlers.Contains(logHandler)) return;
        logHandler.Init();
        logHandlers.Add(logHandler);
    }

    public void UnregisterLogHandler(ILogHandler logHandler)
    {
        if (!logHandlers.Contains(logHandler)) return;
        logHandler.Uninit();
        logHandlers.Remove(logHandler);
    }

    public void UregisterAll()
    {
        while (logHandlers.Count > 0) UnregisterLogHandler(logHandlers[0]);
    }

    public void Log(string tag, LogLevel logLevel, string message)
    {
        if (LogResponsible != null) (_, tag, logLevel, message) = LogResponsible.Log(tag, logLevel, message);
        foreach (var handler in logHandlers) handler.Log(tag, logLevel, message);
    }

    /// <summary>The first handler of a kind; none when there is none.</summary>
    public THandler? GetHandler<THandler>() where THandler : class => logHandlers.OfType<THandler>().FirstOrDefault();

    public uint GetHandlerCount<THandler>() => (uint)logHandlers.OfType<THandler>().Count();
}
