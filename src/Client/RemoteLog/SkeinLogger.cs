using System.Globalization;
using Engine;
using Halden.App;
using Halden.SignIn;
using Halden.Statistics;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.RemoteLog;

/// <summary>Somebody wants the whole log to be sent.</summary>
public sealed class OnSendFullSkein;

/// <summary>
/// Keeps what the game has logged and sends it to the collector: all of it after an exception, one line after an error.
/// One log is under way at a time, and what goes wrong with it starts no other.
/// </summary>
public sealed class SkeinLogger : IInitializable, ILateTickable, IDisposable, IDefaultBindGlobal
{
    const int maxKeptCharacters = 2_000_000;
    /// <summary>Seconds between two whole logs, so that a failure in every frame does not send one each time.</summary>
    const double pauseAfterFullLog = 30;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly ISkeinManager skeinManager = null!;
    [ZInject] readonly IPlatformStuff platformStuff = null!;
    [ZInject] readonly DeviceHelper device = null!;
    [ZInject] readonly Clock clock = null!;
    readonly Queue<LogRecord> logs = [];
    int keptCharacters;
    string? shortSendMessage;
    bool needSend, sending;
    double nextFullLog;

    public void Initialize()
    {
        EngineConsole.Log("SkeinLogger created");
        EngineConsole.Received += OnLogMessageReceived;
        eventDispatcher.Subscribe<OnSendFullSkein>(AskForFullLog);
    }

    public void LateTick()
    {
        if (sending) return;
        if (needSend && clock.Real >= nextFullLog) SendFullLog();
        else if (shortSendMessage != null && !needSend) SendShortLog(shortSendMessage);
    }

    public void Dispose()
    {
        EngineConsole.Received -= OnLogMessageReceived;
        eventDispatcher.Unsubscribe<OnSendFullSkein>(AskForFullLog);
        EngineConsole.Log("SkeinLogger disposed");
    }

    /// <summary>Sends the log without the pause, which is only for failures.</summary>
    void AskForFullLog()
    {
        needSend = true;
        nextFullLog = 0;
    }

    void OnLogMessageReceived(string message, string stackTrace, ConsoleLineKind type)
    {
        Keep(new(clock.Utc, message, stackTrace, type));
        if (type == ConsoleLineKind.Exception) needSend = true;
        if (type == ConsoleLineKind.Error) shortSendMessage = $"[{type}] {message}\n{stackTrace}";
    }

    /// <summary>The oldest lines give way.</summary>
    void Keep(LogRecord record)
    {
        logs.Enqueue(record);
        keptCharacters += record.Length;
        while (keptCharacters > maxKeptCharacters) keptCharacters -= logs.Dequeue().Length;
    }

    void SendFullLog()
    {
        needSend = false;
        shortSendMessage = null;
        nextFullLog = clock.Real + pauseAfterFullLog;
        EngineConsole.Log("Send full logs");
        Send(string.Concat(logs.Select(record => $"{record}\n")), "full_log");
    }

    void SendShortLog(string message)
    {
        shortSendMessage = null;
        EngineConsole.Log("Send short log");
        Send(message, "short_log");
    }

    /// <summary>A log that does not arrive is lost.</summary>
    async void Send(string message, string title)
    {
        sending = true;
        try
        {
            var (log, fields) = PopulateLog(message, title);
            await skeinManager.Send(log, fields);
        }
        catch (Exception error) when (error is SkeinException or OperationCanceledException)
        {
        }
        finally
        {
            sending = false;
        }
    }

    (string Log, Dictionary<string, string> Fields) PopulateLog(string message, string title)
    {
        const string unknown = "<unknown>";
        var account = TheGame.TryGetClass<IKinlayConnect>() is { IsConnected: true } connected ? connected : null;
        string uid = account?.UserId.ToString(CultureInfo.InvariantCulture) ?? unknown;
        string session = account?.SessionId.ToString(CultureInfo.InvariantCulture) ?? unknown;
        return ($"uid: {uid}\nsessionId: {session}\n\nmessage:\n{message}\n", new()
        {
            ["uid"] = uid,
            ["device"] = platformStuff.GetDeviceModel(),
            ["deviceId"] = device.ReportId,
            ["version"] = platformStuff.GetVersion(),
            ["title"] = title,
        });
    }

    sealed record LogRecord(DateTimeOffset Time, string Condition, string StackTrace, ConsoleLineKind Type)
    {
        public int Length => Condition.Length + StackTrace.Length;
        public override string ToString() => $"[{Time.UtcDateTime.ToString(CultureInfo.InvariantCulture)}] {Type} {Condition}\n{StackTrace}";
    }
}
