using Halden.Common;
using Halden.Match.Commands;

namespace Halden.Match;

/// <summary>What match making says of a match: the opponent, where it is fought, and in the end the results.</summary>
public sealed class MatchModel
{
    /// <summary>For matches without a search.</summary>
    public MatchModel() { }

    public MatchModel(OnFindEnemyCommand command)
    {
        if (command.data.team is not [var opponent, ..]) throw new ArgumentException("Team is empty. Bot data failed");
        MatchId = command.data.key;
        OpponentId = opponent.userId;
        OpponentRating = opponent.rating;
        OpponentNickname = opponent.nickname;
    }

    public MatchModel(OnResumePvPMatchCommand command)
    {
        var opponent = command.data.opponent;
        MatchId = command.data.key;
        OpponentId = opponent.id;
        OpponentRating = opponent.rating;
        OpponentNickname = opponent.nickname;
    }

    /// <summary>The number of the match; 0 when it was not searched for.</summary>
    public long MatchId { get; }
    public PlayerId OpponentId { get; }
    public int OpponentRating { get; }
    public string OpponentNickname { get; } = "";

    /// <summary>The host of the combat server.</summary>
    public string ServerAddress { get; private set; } = "";
    public string Backend { get; private set; } = "";
    /// <summary>The key of the match, which lets the player in. It is a secret.</summary>
    public string AuthString { get; private set; } = "";

    public int PlayerRatingResultDelta { get; set; }
    public int EnemyRatingResultDelta { get; set; }
    public PveResults? PveMatchResults { get; set; }

    // What the server says of the end before the battle has begun.
    public OnMatchFinishCommand? Finish { get; set; }
    public OnMatchDestroyCommand? Destroy { get; set; }
    public OnPveMatchDestroyCommand? PveDestroy { get; set; }

    public void SetConnection(string address, string backend, string authString)
    {
        ServerAddress = address;
        Backend = backend;
        AuthString = authString;
    }

    /// <param name="GameTime">Seconds that the player has held out.</param>
    public sealed record PveResults(float GameTime);
}
