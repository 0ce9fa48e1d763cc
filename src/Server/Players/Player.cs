using Halden.Common;

namespace Server.Players;

/// <summary>What the server knows of a player, but for what he owns.</summary>
public sealed class Player(PlayerId id)
{
    public PlayerId Id { get; } = id;
    public string Nickname { get; set; } = "";
    public int Rating { get; set; }
    public int MaxRating { get; set; }
    /// <summary>The rating does not fall below this.</summary>
    public int FallproofRating { get; set; }
    /// <summary>All since the first day.</summary>
    public int Exp { get; set; }
    public int Level { get; set; }
    public string Biome { get; set; } = "";
    /// <summary>The cards of the last match of each kind, with their levels: "archer|3".</summary>
    public CardId[] LastDeckPvP { get; set; } = [];
    public CardId[] LastDeckPvE { get; set; } = [];
    public long Wins { get; set; }
    public long Losses { get; set; }
    public long Draws { get; set; }

    /// <summary>He has finished a rated match.</summary>
    public bool HasPlayed => Wins + Losses + Draws > 0;
}
