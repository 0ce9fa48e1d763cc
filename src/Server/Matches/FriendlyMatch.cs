using Server.Combat;
using Server.Host;

namespace Server.Matches;

/// <summary>
/// A match of two members of a guild. If it were called off, they would see the fatal window and no new search. So it
/// rather begins without a player who does not come.
/// </summary>
sealed class FriendlyMatch(MatchPlan plan, Battle battle, Schedule schedule, Clients clients) : Match(plan, battle, schedule, clients)
{
    readonly HashSet<Seat> missed = [];

    /// <summary>Waits for him no longer. He may still come later.</summary>
    public void Miss(Seat seat)
    {
        if (HasStarted) return;
        missed.Add(seat);
        if (missed.Count == Seats.Length) Abort();
        else Gather();
    }

    /// <summary>
    /// A player who gives up before the start has lost only when the match begins: before that, the other has no
    /// field on which to see the result.
    /// </summary>
    public override void Resign(Seat seat)
    {
        if (HasStarted) base.Resign(seat);
        else
        {
            seat.HasResigned = true;
            Miss(seat);
        }
    }

    protected override bool IsAwaited(Seat seat) => !missed.Contains(seat);

    protected override void Start()
    {
        base.Start();
        if (Array.Find(Seats, seat => seat.HasResigned) is { } resigned) base.Resign(resigned);
    }
}
