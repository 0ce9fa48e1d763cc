/*
 * Spares callers from building a LogEntry: each Send packs its text and fields into one and passes
 * it to the manager's own Send. SendException and SendCrash first turn the error into text and
 * differ only in the log type they give.
 */
using Quillfen.Stratum.MarloTasks;

namespace Halden.RemoteLog;

public static class SkeinManagerExtensions
{
    public static MarloTask<SendSkeinResult> Send(
        this ISkeinManager manager, string log, params IReadOnlyCollection<KeyValuePair<string, string>> fields) =>
        manager.Send(new LogEntry(log, fields));

    /// <summary>The field "title" is the type.</summary>
    public static MarloTask<SendSkeinResult> Send(this ISkeinManager manager, string log, IReadOnlyDictionary<string, string> fields) =>
        manager.Send(new LogEntry(fields.GetValueOrDefault("title"), log, fields));

    public static MarloTask<SendSkeinResult> Send(
        this ISkeinManager manager, string? logType, string log, params IReadOnlyCollection<KeyValuePair<string, string>> fields) =>
        manager.Send(new LogEntry(logType, log, fields));

    public static MarloTask<SendSkeinResult> SendException(
        this ISkeinManager manager, Exception error, params IReadOnlyCollection<KeyValuePair<string, string>> fields) =>
        manager.Send(SkeinConsts.ExceptionLogType, GetLogFromException(error), fields);

    public static MarloTask<SendSkeinResult> SendCrash(
        this ISkeinManager manager, Exception error, params IReadOnlyCollection<KeyValuePair<string, string>> fields) =>
        manager.Send(SkeinConsts.CrashLogType, GetLogFromException(error), fields);

    /// <summary>
    /// Inner exceptions are not listed separately. An exception that was never thrown has no stack
    /// trace, so new InvalidOperationException("x") gives "InvalidOperationException: x " and, on
    /// the next line, "StackTrace is null".
    /// </summary>
    public static string GetLogFromException(Exception error) =>
        $"{error.GetType().Name}: {error.Message} \n{error.StackTrace ?? "StackTrace is null"}";
}
