/*
 * Gives each logger class static methods that need no instance at the call site. They all end in
 * InnerLog, which adds the tag of the one shared instance and hands the message to the LogManager
 * of the calling thread. Because the class is generic over its own subclass, each subclass gets a
 * separate Instance and tag.
 */
namespace Quillfen.Stratum.Logging;

/// <summary>Lets a class log under a tag of its own: the part of the logger's name before "Logger".</summary>
public abstract class Logger<TLoggerType> where TLoggerType : Logger<TLoggerType>, new()
{
    string? cachedTag;

    public static TLoggerType Instance { get; } = new();

    public string Tag
    {
        get
        {
            // Built on first use and then kept, so an override of GenerateTag must not depend on
            // state that changes later.
            if (string.IsNullOrEmpty(cachedTag)) cachedTag = GenerateTag();
            return cachedTag;
        }
    }

    public static void Log(LogLevel logLevel, string message) => Instance.InnerLog(logLevel, message);
    public static void LogDebug(string message) => Log(LogLevel.Debug, message);
    public static void LogInfo(string message) => Log(LogLevel.Info, message);
    public static void LogWarning(string message) => Log(LogLevel.Warning, message);
    public static void LogError(string message) => Log(LogLevel.Error, message);
    public static void LogException(string message) => Log(LogLevel.Exception, message);

    /// <summary>
    /// The message is a format string here, so a literal brace must be doubled; Log passes its text
    /// on unformatted.
    /// </summary>
    public static void LogFormat(LogLevel logLevel, string message, params object?[] values) => Log(logLevel, string.Format(message, values));
    public static void LogDebugFormat(string message, params object?[] values) => LogFormat(LogLevel.Debug, message, values);
    public static void LogInfoFormat(string message, params object?[] values) => LogFormat(LogLevel.Info, message, values);
    public static void LogWarningFormat(string message, params object?[] values) => LogFormat(LogLevel.Warning, message, values);
    public static void LogErrorFormat(string message, params object?[] values) => LogFormat(LogLevel.Error, message, values);
    public static void LogExceptionFormat(string message, params object?[] values) => LogFormat(LogLevel.Exception, message, values);

    /// <summary>
    /// "NetLogger" gives "Net". The type name must contain "Logger", in this case, because
    /// otherwise the index is -1 and the range throws.
    /// </summary>
    protected virtual string GenerateTag()
    {
        string name = GetType().Name;
        return name[..name.IndexOf("Logger", StringComparison.Ordinal)];
    }

    void InnerLog(LogLevel level, string message) => LogManager.Instance.Log(Tag, level, message);
}
