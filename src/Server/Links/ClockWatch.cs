using Server.Host;

namespace Server.Links;

/// <summary>
/// A client counts on by the computer's clock, as the server does. When the server's time leaps against that clock, its clients
/// are told.
/// </summary>
public sealed class ClockWatch
{
    static readonly TimeSpan second = TimeSpan.FromSeconds(1);

    readonly ServerClock clock;
    readonly Front front;
    readonly Schedule schedule;

    public ClockWatch(ServerClock clock, Front front, Schedule schedule)
    {
        this.clock = clock;
        this.front = front;
        this.schedule = schedule;
        schedule.After(TimeSpan.Zero, () => Look(clock.GetLead()));
    }

    void Look(TimeSpan lastLead)
    {
        var lead = clock.GetLead();
        schedule.After(second, () => Look(lead));
        if ((lead - lastLead).Duration() >= second) front.TellTime();
    }
}
