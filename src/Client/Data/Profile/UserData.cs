/*
 * Maps the player's own profile from the server's data onto members by their DataName keys, with
 * the biomes in a nested object. Text, decks and biomes start out empty rather than null, so a
 * profile that lacks them can still be read.
 */
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Data.Profile;

/// <summary>The player's own profile as the server has it.</summary>
public sealed class UserData : IData
{
    /// <summary>
    /// The initializer covers a missing value and the setter an explicit null, which becomes "".
    /// </summary>
    [DataName("nickname")] public string nickname { get; set => field = value ?? ""; } = "";
    [DataName("lobby_name")] public string lobbyName = "";
    [DataName("league")] public string leagueId = "";
    [DataName("rating")] public int rating;
    /// <summary>Below this the rating can't fall.</summary>
    [DataName("fallproof_rating")] public int fallproofRating;
    [DataName("max_reached_rating")] public int maxRating;
    /// <summary>
    /// The key ends in "/deck", unlike the matching one in UserInfo.
    /// </summary>
    [DataName("last_deck/deck")] public CardId[] lastDeck = [];
    [DataName("last_deck_pve/deck")] public CardId[] lastDeckPvE = [];
    [DataName("last_deck_pvp/deck")] public CardId[] lastDeckPvP = [];
    /// <summary>All experience since the first day.</summary>
    [DataName("exp")] public int exp;
    [DataName("level")] public int level;
    /// <summary>
    /// Null becomes an empty object, so its members can be read without a check.
    /// </summary>
    [DataName("biomes")] public UserBiomeData biomes { get; set => field = value ?? new(); } = new();
}

public sealed class UserBiomeData : IData
{
    [DataName("active_biome")] public string activeBiomeId { get; set => field = value ?? ""; } = "";
    [DataName("allowed_biomes")] public string[] allowedBiomeIds = [];
}
