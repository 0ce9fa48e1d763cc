using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Services;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.InGameEvents;

/// <summary>The events that come again and again, as the servers tell of them.</summary>
public sealed class InGameEventsController : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly TimeController timeController = null!;
    [ZInject] readonly WalletController walletController = null!;

    readonly Dictionary<InGameEventTypeEnum, ServerEventData> inGameEvents = [];

    /// <summary>The best of the last season of the top leagues.</summary>
    public IEnumerable<PlayerId> LastTopLeagueUsers { get; set; } = [];

    public void Initialize()
    {
        commandServer.RegisterHandler<OnSyncEventsCommand>(OnSyncEventsCommand);
        commandServer.RegisterHandler<OnEventStatusChangedCommand>(OnEventStatusChangedCommand);
    }

    public void Dispose()
    {
        commandServer.UnregisterHandler<OnSyncEventsCommand>(OnSyncEventsCommand);
        commandServer.UnregisterHandler<OnEventStatusChangedCommand>(OnEventStatusChangedCommand);
    }

    /// <summary>Unknown before the servers have told of it; then all its times are 0.</summary>
    public InGameEventStateTypeEnum GetEventState(InGameEventTypeEnum eventType) =>
        inGameEvents.GetValueOrDefault(eventType)?.state ?? InGameEventStateTypeEnum.Unknown;
    public long GetExpireTimeStamp(InGameEventTypeEnum eventType) => inGameEvents.GetValueOrDefault(eventType)?.endTimeStamp ?? 0;
    public long GetNextStartTimeStamp(InGameEventTypeEnum eventType) => inGameEvents.GetValueOrDefault(eventType)?.nextStartTimeStamp ?? 0;

    // The same on the clock of real time since the start.

    public float GetExpireRealTime(InGameEventTypeEnum eventType) => GetRealTime(GetExpireTimeStamp(eventType));
    public float GetNextStartRealTime(InGameEventTypeEnum eventType) => GetRealTime(GetNextStartTimeStamp(eventType));

    /// <summary>The end of an event that runs, else its next start.</summary>
    public float GetNextChangeRealTime(InGameEventTypeEnum eventType) =>
        GetEventState(eventType) == InGameEventStateTypeEnum.Active ? GetExpireRealTime(eventType) : GetNextStartRealTime(eventType);

    float GetRealTime(long timeStamp) => timeStamp == 0 ? 0 : timeController.GetRealTimeSinceStartup(timeStamp);

    void OnSyncEventsCommand(OnSyncEventsCommand command)
    {
        foreach (var data in command.serverEvents.Values) Set(data);
        eventDispatcher.Trigger<OnInGameEventSynced>();
    }

    void OnEventStatusChangedCommand(OnEventStatusChangedCommand data)
    {
        Set(data);
        // What was earned in one run of the shop does not count in another.
        if (data.type == InGameEventTypeEnum.PvpShop)
        {
            EngineConsole.Log("Reset daily shop money");
            walletController.SetMoney(CurrencyTypeEnum.PvpShop, 0);
        }
        string times = $"Now {clock.Utc.LocalDateTime}, Next {ToLocal(data.nextStartTimeStamp)}, Expire {ToLocal(data.endTimeStamp)}";
        EngineConsole.Log($"In game event {data.type} changed to {data.state}\n{times}");
        eventDispatcher.Trigger(new OnInGameEventUpdated(data.type, data.state));
    }

    /// <summary>For the log, which must not fail on a time stamp in milliseconds.</summary>
    static DateTime ToLocal(long seconds) =>
        DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(seconds, 0, DateTimeOffset.MaxValue.ToUnixTimeSeconds())).LocalDateTime;

    void Set(ServerEventData data)
    {
        inGameEvents[data.type] = data;
        if (data.type == InGameEventTypeEnum.TopLeague)
            LastTopLeagueUsers = (data.payload as ServerEventData.TopLeaguePayload)?.users ?? [];
    }
}

public sealed class OnInGameEventSynced;

public sealed record OnInGameEventUpdated(InGameEventTypeEnum Type, InGameEventStateTypeEnum State);
