using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Json;

namespace Quillfen.Stratum.Logging;

/// <summary>Prints what the libraries log, and the commands that go to the servers and come back.</summary>
public class EngineConsoleLogger(LogLevel stacktraceLogLevel = LogLevel.Debug) : ILogHandler
{
    const string receivePrefix = "RECEIVED", sendPrefix = "SEND";

    // These come too often to be read.
    static readonly string[] messageLogsIgnore =
    [
        "xserver.ping", "xclient.pong", "xserver.change_health", "xclient.change.health", "xserver.bot_change_health", "xclient.bot_change_health",
        "xclient.set_route", "xserver.get_pos", "xclient.entity_pos", "xclient.attack.start", "xclient.jackpot_value",
    ];

    string? lastEngineLog;

    /// <summary>Has no effect: the console itself decides which lines have a stack trace.</summary>
    public LogLevel StacktraceLogLevel => stacktraceLogLevel;

    public void Init() { }
    public void Uninit() { }

    public void Log(string tag, LogLevel logLevel, string message)
    {
        // A handler that feeds printed lines back must not have them printed again.
        if (message == lastEngineLog)
        {
            lastEngineLog = "";
            return;
        }
        lastEngineLog = $"[{logLevel}] [{tag}]: {message}";
        EngineConsole.Log(lastEngineLog, logLevel);
    }

    public static void LogSend(string raw, IJsonParser parser) => LogCommand(sendPrefix, parser.deserialize<JObject>(raw)!);
    public static void LogReceive(string raw, IJsonParser parser) => LogCommand(receivePrefix, parser.deserialize<JObject>(raw)!);

    public static void LogReceiveSequance(string raw, IJsonParser parser)
    {
        foreach (var command in parser.deserialize<JObject?[]>(raw)!.OfType<JObject>()) LogCommand(receivePrefix, command);
    }

    public static void LogCommand(string prefix, JObject rawCommand)
    {
        if (!rawCommand.TryGetValue("cmd_id", out var id)) EngineConsole.LogError($"{MainThread.Frame} {prefix} MSG WITHOUT cmd_id ::\n{rawCommand}");
        else if (!Ignore($"{id}")) EngineConsole.Log($"{MainThread.Frame} {prefix} [{id}] ::\n{rawCommand}");
    }

    public static bool Ignore(string cmdId) => messageLogsIgnore.Any(start => cmdId.StartsWith(start, StringComparison.Ordinal));
}
