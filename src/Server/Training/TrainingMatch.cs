using Halden.Match.Commands;
using Server.Combat;
using Server.Host;
using Server.Matches;

namespace Server.Training;

/// <summary>A match whose one player plays both sides. It is never resumed.</summary>
sealed class TrainingMatch(MatchPlan plan, Battle battle, Schedule schedule, Clients clients) : Match(plan, battle, schedule, clients)
{
    public Seat Seat => Seats[0];

    public void PlayForEnemy(PlayedCard card)
    {
        Battle.CardPlay.Play(Seat.Side.Other, card);
        Flush();
    }

    /// <summary>A new connection would build the board of the beginning beside the present one.</summary>
    protected override bool CanBeRejoined => false;

    /// <summary>Who ends a training has not lost it.</summary>
    public override void Resign(Seat seat)
    {
        if (HasStarted) End(new(null, BattleEnd.Left));
        else Abort();
    }

    protected override void OnDeserted() => Resign(Seat);

    /// <summary>The client builds its own board.</summary>
    protected override OnMatchStartCommand Describe(PlayerFeed feed)
    {
        var start = base.Describe(feed);
        start.entities = [];
        return start;
    }
}
