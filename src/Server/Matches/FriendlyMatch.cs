using Server.Combat;
using Server.Host;

namespace Server.Matches;

/// <summary>
/// A match of two members of a guild. No new search follows when it is called off, only the fatal window,
/// so it rather begins without a player who does not come.
/// </summary>
sealed class FriendlyMatch(MatchPlan plan, Battle battle, Schedule schedule, Clients clients) : Match(plan, battle, schedule, clients)
{
    readonly HashSet<Seat> missed = [];
    Seat? resigned;

    /// <summary>Waits for him no longer. He may still come later.</summary>
    public void Miss(Seat seat)
    {
        if (HasStarted) return;
        missed.Add(seat);
        if (missed.Count == Seats.Length) Abort();
        else Gather();
    }

    /// <summary>Before the start the other has no field yet on which to see the result, so that has to wait.</summary>
    public override void Resign(Seat seat)
    {
        if (HasStarted) base.Resign(seat);
        else
        {
            resigned = seat;
            Miss(seat);
        }
    }

    protected override bool IsAwaited(Seat seat) => !missed.Contains(seat);

    protected override void Start()
    {
        base.Start();
        if (resigned != null) base.Resign(resigned);
    }
}
