using Server.Host;

namespace Server.Links;

/// <summary>
/// Clients remember by how much the server's time is ahead of the computer's. That changes when the computer's date becomes one
/// that the server doesn't follow, and when it is right again: then all are told the time anew.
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
