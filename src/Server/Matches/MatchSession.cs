using Server.Host;

namespace Server.Matches;

/// <summary>What the key of a seat opens: that seat alone.</summary>
sealed class MatchSession(Match match, Seat seat) : Session(seat.Player)
{
    public Match Match => match;
    public Seat Seat => seat;

    public override bool Opens(string back) => back == match.Plan.Back;
}
