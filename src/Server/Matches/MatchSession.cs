using Server.Host;

namespace Server.Matches;

/// <summary>A connection to a match.</summary>
sealed class MatchSession(Match match, Seat seat) : Session(seat.Player)
{
    public Match Match => match;
    public Seat Seat => seat;
}
