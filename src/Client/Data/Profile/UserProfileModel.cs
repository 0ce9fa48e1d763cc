/*
 * Gathers what windows show of a player into get-only properties, filled once from separate values
 * or from a UserInfo. Only UserStat can be set afterwards, and it's null until then.
 */
using Halden.Common;

namespace Halden.Data.Profile;

/// <summary>A player as windows show him.</summary>
public sealed class UserProfileModel(PlayerId userId, string nickname, string leagueId, int level, int rating,
    CardId[] lastDeckPvP, CardId[] lastDeckPvE, string activeBiomeId, string[] allowedBiomeIds)
{
    /// <summary>
    /// Both decks are CardId[], so swapping them would still compile. The arrays are shared with
    /// info, not copied: a changed element shows in both.
    /// </summary>
    public UserProfileModel(UserInfo info)
        : this(info.userId, info.nickname, info.leagueId, info.level, info.rating, info.lastDeckPvP, info.lastDeckPvE,
            info.biomes.activeBiomeId, info.biomes.allowedBiomeIds)
    { }

    public PlayerId UserId { get; } = userId;
    public string Nickname { get; } = nickname;
    public string LeagueId { get; } = leagueId;
    public int Level { get; } = level;
    public int Rating { get; } = rating;
    public CardId[] LastDeckPvP { get; } = lastDeckPvP;
    public CardId[] LastDeckPvE { get; } = lastDeckPvE;
    public string ActiveBiomeId { get; } = activeBiomeId;
    public string[] AllowedBiomeIds { get; } = allowedBiomeIds;
    /// <summary>Comes from a request of its own.</summary>
    public UserStat? UserStat { get; set; }
}
