using Halden.Common;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.InGameEvents;

/// <summary>Whether an event runs, and when it does next. Times are those of the servers.</summary>
public class ServerEventData : IData, ICustomData
{
    [DataName("ident")] public InGameEventTypeEnum type;
    [DataName("status")] public InGameEventStateTypeEnum state;
    [DataName("next_start")] public long nextStartTimeStamp;
    [DataName("end_time")] public long endTimeStamp;
    [DataName("payload")] public EventPayload? payload;

    public void Parse(DataParser parser, JToken token)
    {
        if (type == InGameEventTypeEnum.TopLeague && token["payload"] is { } json) payload = parser.Parse<TopLeaguePayload>(json);
    }

    /// <summary>What only one kind of event has to tell.</summary>
    public class EventPayload : IData;

    public sealed class TopLeaguePayload : EventPayload
    {
        /// <summary>Who was best in the last season.</summary>
        [DataName("last_top_league_users")] public PlayerId[] users = [];
    }
}

[CommandData("xclient.sync.events")]
public sealed class OnSyncEventsCommand : IData
{
    [DataName("data")] public Dictionary<string, ServerEventData> serverEvents = [];
}

/// <summary>An event has begun or ended.</summary>
[CommandData("xclient.event_change_status")]
public sealed class OnEventStatusChangedCommand : ServerEventData;
