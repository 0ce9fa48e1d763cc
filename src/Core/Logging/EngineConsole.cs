using System.Diagnostics;

namespace Quillfen.Stratum.Logging;

/// <summary>
/// Everything that the program says passes here: it is printed, and heard by those who keep or send it.
/// Secrets are masked before, so nobody else needs to think of them.
/// </summary>
public static class EngineConsole
{
    [ThreadStatic]
    static Action<string, string, ConsoleLineKind>? received;

    [ThreadStatic]
    static bool isTelling;

    /// <summary>
    /// Raised for each line, with its stack trace. A listener hears the lines of its own thread; what it
    /// writes itself is only printed.
    /// </summary>
    public static event Action<string, string, ConsoleLineKind> Received
    {
        add => received += value;
        remove => received -= value;
    }

    /// <summary>Where the lines of all threads go, each with its stack trace.</summary>
    public static Action<string, string, ConsoleLineKind> Output { get; set; } = Print;

    /// <summary>Writes to the terminal, where only an exception shows its stack trace.</summary>
    public static void Print(string message, string stackTrace, ConsoleLineKind kind)
    {
        if (kind == ConsoleLineKind.Log) Console.WriteLine(message);
        else Console.Error.WriteLine(kind == ConsoleLineKind.Exception ? $"{message}\n{stackTrace}".TrimEnd() : message);
    }

    public static void Log(string message) => Write(message, "", ConsoleLineKind.Log);
    public static void LogWarning(string message) => Write(message, "", ConsoleLineKind.Warning);
    public static void LogError(string message) => Write(message, new StackTrace(1).ToString(), ConsoleLineKind.Error);

    /// <summary>At the severity that matches a level of the log manager.</summary>
    public static void Log(string message, LogLevel level)
    {
        if (level >= LogLevel.Error) LogError(message);
        else if (level == LogLevel.Warning) LogWarning(message);
        else Log(message);
    }

    /// <summary>The line holds the messages of the error and of its causes, the stack trace follows.</summary>
    public static void LogException(Exception error)
    {
        string text = error.ToString();
        int trace = text.IndexOf("\n   at ", StringComparison.Ordinal);
        if (trace < 0) trace = text.Length;
        Write(text[..trace].TrimEnd(), text[trace..].TrimStart('\n'), ConsoleLineKind.Exception);
    }

    static void Write(string message, string stackTrace, ConsoleLineKind kind)
    {
        message = Secrets.Mask(message);
        stackTrace = Secrets.Mask(stackTrace);
        Output(message, stackTrace, kind);
        if (isTelling) return;
        isTelling = true;
        foreach (var listener in Delegate.EnumerateInvocationList(received)) Tell(listener, message, stackTrace, kind);
        isTelling = false;
    }

    /// <summary>A listener that fails, perhaps on a full disk, must not stop the one who said something.</summary>
    static void Tell(Action<string, string, ConsoleLineKind> listener, string message, string stackTrace, ConsoleLineKind kind)
    {
        try
        {
            listener(message, stackTrace, kind);
        }
        catch (Exception error)
        {
            LogException(error);
        }
    }
}
