using Server.Host;

namespace Server.Links;

/// <summary>Looks after the server's time: has it stored, and tells it to the clients when the computer's clock was set.</summary>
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
        schedule.Save(clock.Save, _ => { }); // A full disk costs a minute, and is announced by those who lose more.
        // A client counts on by its own clock, which is the same one.
        if ((lead - lastLead).Duration() >= second) front.TellTime();
    }
}
