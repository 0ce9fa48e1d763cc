using Halden.Common;

namespace Server.Survival;

/// <summary>A survival match that has begun and is not yet decided or claimed. A player has one at most.</summary>
/// <param name="Key">Names it in a claim. It opens no seat.</param>
/// <param name="Digest">Identifies the battle's rules at that time: with others the recording would give another match.</param>
/// <param name="Recording">Null when the digest is another one.</param>
sealed record SavedMatch(PlayerId Player, string Key, string RegionId, string DeckName, string Digest, Recording? Recording)
{
    public int Steps { get; init; }
    /// <summary>Unix seconds; from then on it can only be claimed.</summary>
    public long EndTime { get; init; }
    public SiegeScore Score { get; init; } = new();
    /// <summary>For how much of it the player has been paid; null before he has claimed it.</summary>
    public int? PaidSeconds { get; init; }
    /// <summary>Claimed, and not gone on with since.</summary>
    public bool IsPaid => PaidSeconds == Score.Seconds;
}
