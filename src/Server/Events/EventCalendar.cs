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

    /// <summary>Within so many looks after a sleep, each game that begins anew has left its old connection.</summary>
    const int looksAfterSleep = 4;

    readonly Clients clients;
    readonly Rewards rewards;
    readonly Schedule schedule;
    readonly TimeProvider time;
    readonly Dictionary<InGameEventTypeEnum, RecurringEvent> events;
    DateTimeOffset lastLook;
    int looksToWait;

    public EventCalendar(
        Clients clients, Rewards rewards, Database database, Schedule schedule, TimeProvider time, GameContent content)
    {
        this.clients = clients;
        this.rewards = rewards;
        this.schedule = schedule;
        this.time = time;
        database.Prepare("events",
            "create table events (name text primary key, settled_at integer not null)",
            // The server's time had a feature of its own.
            "drop table if exists clock; drop table if exists clock_leaps; delete from steps where feature = 'clock'");
        events = content.Section<Dictionary<InGameEventTypeEnum, EventRules>>("events").ToDictionary(
            entry => entry.Key,
            entry => new RecurringEvent(entry.Key, entry.Value, database, time.GetUtcNow()));
        lastLook = time.GetUtcNow();
        schedule.After(TimeSpan.Zero, Look);
        clients.Joined += _ => Update(); // Who signs in shall find the new day.
    }

    bool HasSlept => time.GetUtcNow() - lastLook > shortestSleep;

    public RecurringEvent this[InGameEventTypeEnum type] => events[type];

    /// <summary>Before the syncs of the features that depend on an event.</summary>
    [AtLogin(Stage.Sync, Order = -1)]
    public void Send(Client client) => client.Send(new OnSyncEventsCommand
    {
        serverEvents = events.ToDictionary(entry => entry.Key.ToDataName(), entry => entry.Value.Describe<ServerEventData>()),
    });

    /// <summary>Looks at the clock each second: a timer set for the change would be late after the computer has slept.</summary>
    void Look()
    {
        schedule.After(TimeSpan.FromSeconds(1), Look);
        looksToWait = HasSlept ? looksAfterSleep : looksToWait - 1;
        lastLook = time.GetUtcNow();
        Update();
    }

    /// <summary>Each event in a turn of its own, so that none is held up by the failure of another.</summary>
    void Update()
    {
        foreach (var recurring in events.Values) schedule.After(TimeSpan.Zero, () => Update(recurring));
    }

    void Update(RecurringEvent recurring)
    {
        // A game that has slept or is cut off may begin anew, and would never show what its old connection has brought.
        Client[] players = [.. clients.All.Where(client => client.IsLoggedIn)];
        bool mayBeginAnew = players.Any(client => HasSlept || looksToWait > 0 || !client.IsReached);
        // A game that is there has no idea that time can go back, and keeps what it has been told.
        if (mayBeginAnew || !recurring.Advance(time.GetUtcNow(), mayGoBack: players.Length == 0)) return;
        foreach (var client in players)
        {
            recurring.Announce(client);
            if (client.IsAtHome) rewards.HandOutGifts(client);
        }
    }
}
