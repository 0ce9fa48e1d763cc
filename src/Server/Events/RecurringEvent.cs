using Halden.InGameEvents;
using Quillfen.Stratum.Data;
using Server.Host;

namespace Server.Events;

/// <summary>One event of the <see cref="EventCalendar"/>. Features subscribe to it in their constructors.</summary>
public sealed class RecurringEvent
{
    readonly InGameEventTypeEnum type;
    readonly EventRules rules;
    readonly Database database;

    internal RecurringEvent(InGameEventTypeEnum type, EventRules rules, Database database, DateTimeOffset now)
    {
        this.type = type;
        this.rules = rules;
        this.database = database;
        database.Execute("insert or ignore into events values (?1, ?2)", type.ToDataName(), now.ToUnixTimeSeconds());
    }

    /// <summary>
    /// Raised once when the event has begun or ended, which has to be settled for all players, present or not; it gets the run
    /// before. It is raised in the transaction that records the change, also when the server was off at that time. Several
    /// missed changes count as one. When the computer's clock was ahead, the event also goes back, into a run that was over.
    /// </summary>
    public event Action<EventRun>? Changed;

    /// <summary>Raised for each player who is here, before and after he is told that the event has begun or ended.</summary>
    public event Action<Client>? BeforeStatus, AfterStatus;

    /// <summary>Lets a feature add its payload to what players are told.</summary>
    public event Action<ServerEventData>? Describing;

    /// <summary>
    /// The run as it was last settled and announced. That lags a second behind the clock, and some more after a sleep or
    /// while a game is cut off. So no feature sees a new run before <see cref="Changed"/> has dealt with the old one.
    /// </summary>
    public EventRun Run => rules.At(SettledAt);

    DateTimeOffset SettledAt => DateTimeOffset.FromUnixTimeSeconds(
        database.Query("select settled_at from events where name = ?1", row => row.GetInt64(0), type.ToDataName()).Single());

    /// <summary>Tells the player how the event stands, without raising anything here.</summary>
    public void SendStatus(Client client) => client.Send(Describe<OnEventStatusChangedCommand>());

    /// <summary>Brings the record up to the clock; true if the event has begun or ended since.</summary>
    /// <param name="mayGoBack">Else a record that is ahead waits for the clock.</param>
    internal bool Advance(DateTimeOffset now, bool mayGoBack)
    {
        var before = Run;
        bool goesBack = mayGoBack && now < SettledAt && rules.At(now) != before;
        if (now < before.NextChange && !goesBack) return false;
        database.Execute("update events set settled_at = ?2 where name = ?1", type.ToDataName(), now.ToUnixTimeSeconds());
        Changed?.Invoke(before);
        return true;
    }

    internal void Announce(Client client)
    {
        BeforeStatus?.Invoke(client);
        SendStatus(client);
        AfterStatus?.Invoke(client);
    }

    internal T Describe<T>() where T : ServerEventData, new()
    {
        var run = Run;
        var data = new T
        {
            type = type,
            state = run.IsActive ? InGameEventStateTypeEnum.Active : InGameEventStateTypeEnum.Inactive,
            endTimeStamp = run.End.ToUnixTimeSeconds(),
            nextStartTimeStamp = run.Next.ToUnixTimeSeconds(),
        };
        Describing?.Invoke(data);
        return data;
    }
}
