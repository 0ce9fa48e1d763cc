using Halden.InGameEvents;
using Quillfen.Stratum.Data;
using Server.Content;
using Server.Host;

namespace Server.Events;

/// <summary>Tells players which of the events that come again and again run now.</summary>
public sealed class EventCalendar
{
    readonly Clients clients;
    readonly Schedule schedule;
    readonly TimeProvider time;
    readonly Dictionary<InGameEventTypeEnum, EventRules> events;

    public EventCalendar(Clients clients, Schedule schedule, TimeProvider time, GameContent content)
    {
        this.clients = clients;
        this.schedule = schedule;
        this.time = time;
        events = content.Section<Dictionary<InGameEventTypeEnum, EventRules>>("events");
        foreach (var type in events.Keys) AwaitChange(type);
    }

    /// <summary>Before the syncs of the features that depend on an event.</summary>
    [AtLogin(Stage.Sync, Order = -1)]
    public void Send(Client client) => client.Send(new OnSyncEventsCommand
    {
        serverEvents = events.Keys.ToDictionary(type => type.ToDataName(), Describe<ServerEventData>),
    });

    /// <summary>When an event begins or ends, all who are here hear of it.</summary>
    void AwaitChange(InGameEventTypeEnum type)
    {
        var (_, end, next) = events[type].At(time.GetUtcNow());
        var change = end > time.GetUtcNow() ? end : next;
        schedule.After(change - time.GetUtcNow(), () =>
        {
            foreach (var client in clients.All.Where(client => !client.IsInMatch))
                client.Send(Describe<OnEventStatusChangedCommand>(type));
            AwaitChange(type);
        });
    }

    T Describe<T>(InGameEventTypeEnum type) where T : ServerEventData, new()
    {
        var (isActive, end, next) = events[type].At(time.GetUtcNow());
        return new()
        {
            type = type,
            state = isActive ? InGameEventStateTypeEnum.Active : InGameEventStateTypeEnum.Inactive,
            endTimeStamp = end.ToUnixTimeSeconds(),
            nextStartTimeStamp = next.ToUnixTimeSeconds(),
        };
    }
}
