using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.InGameEvents;

/// <summary>Whether an event runs, and when it does next. Times are those of the servers.</summary>
public class ServerEventData : IData
{
    [DataName("ident")] public InGameEventTypeEnum type;
    [DataName("status")] public InGameEventStateTypeEnum state;
    [DataName("next_start")] public long nextStartTimeStamp;
    [DataName("end_time")] public long endTimeStamp;
    /// <summary>Who was best in the last season of the top leagues.</summary>
    [DataName("payload/last_top_league_users")] public PlayerId[] lastTopLeagueUsers = [];
}

[CommandData("xclient.sync.events")]
public sealed class OnSyncEventsCommand : IData
{
    [DataName("data")] public Dictionary<string, ServerEventData> serverEvents = [];
}

/// <summary>An event has begun or ended.</summary>
[CommandData("xclient.event_change_status")]
public sealed class OnEventStatusChangedCommand : ServerEventData;
