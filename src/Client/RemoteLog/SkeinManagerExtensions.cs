using Quillfen.Stratum.MarloTasks;

namespace Halden.RemoteLog;

public static class SkeinManagerExtensions
{
    /// <summary>The field "title" is the type.</summary>
    public static MarloTask<SendSkeinResult> Send(this ISkeinManager manager, string log, IReadOnlyDictionary<string, string> fields) =>
        manager.Send(new LogEntry(fields.GetValueOrDefault("title"), log, fields));

    public static MarloTask<SendSkeinResult> Send(
        this ISkeinManager manager, string? logType, string log, params IReadOnlyCollection<KeyValuePair<string, string>> fields) =>
        manager.Send(new LogEntry(logType, log, fields));

    public static MarloTask<SendSkeinResult> SendException(
        this ISkeinManager manager, Exception error, params IReadOnlyCollection<KeyValuePair<string, string>> fields) =>
        manager.Send(SkeinConsts.ExceptionLogType, TextOf(error), fields);

    public static MarloTask<SendSkeinResult> SendCrash(
        this ISkeinManager manager, Exception error, params IReadOnlyCollection<KeyValuePair<string, string>> fields) =>
        manager.Send(SkeinConsts.CrashLogType, TextOf(error), fields);

    static string TextOf(Exception error) => $"{error.GetType().Name}: {error.Message} \n{error.StackTrace ?? "StackTrace is null"}";
}
