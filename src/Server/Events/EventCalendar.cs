using Halden.InGameEvents;
using Quillfen.Stratum.Data;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Events;

/// <summary>Begins and ends the events that come again and again, and tells the players.</summary>
public sealed class EventCalendar
{
    /// <summary>
    /// The clock is looked at each second. When more than this has passed between two looks, the whole machine has slept.
    /// </summary>
    static readonly TimeSpan shortestSleep = TimeSpan.FromSeconds(3);

    readonly Clients clients;
    readonly Rewards rewards;
    readonly Schedule schedule;
    readonly TimeProvider time;
    readonly Dictionary<InGameEventTypeEnum, RecurringEvent> events;

    public EventCalendar(
        Clients clients, Rewards rewards, Database database, Schedule schedule, TimeProvider time, GameContent content)
    {
        this.clients = clients;
        this.rewards = rewards;
        this.schedule = schedule;
        this.time = time;
        database.Prepare("events", "create table events (name text primary key, settled_at integer not null)");
        events = content.Section<Dictionary<InGameEventTypeEnum, EventRules>>("events").ToDictionary(
            entry => entry.Key,
            entry => new RecurringEvent(entry.Key, entry.Value, database, time.GetUtcNow()));
        foreach (var recurring in events.Values) schedule.After(TimeSpan.Zero, () => Watch(recurring, time.GetUtcNow()));
    }

    public RecurringEvent this[InGameEventTypeEnum type] => events[type];

    /// <summary>Before the syncs of the features that depend on an event.</summary>
    [AtLogin(Stage.Sync, Order = -1)]
    public void Send(Client client) => client.Send(new OnSyncEventsCommand
    {
        serverEvents = events.ToDictionary(entry => entry.Key.ToDataName(), entry => entry.Value.Describe<ServerEventData>()),
    });

    /// <summary>Looks at the clock each second: a timer set for the change would be late after the computer has slept.</summary>
    void Watch(RecurringEvent recurring, DateTimeOffset lastLook)
    {
        var now = time.GetUtcNow();
        schedule.After(TimeSpan.FromSeconds(1), () => Watch(recurring, now));
        if (!recurring.Advance(now)) return;
        bool hasSlept = now - lastLook > shortestSleep;
        foreach (var client in clients.All.Where(client => client.IsLoggedIn))
        {
            recurring.Announce(client);
            // After a sleep the game begins anew, and would not show what came before. The gifts wait for that.
            if (client.IsAtHome && !hasSlept) rewards.HandOutGifts(client);
        }
    }
}
