using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Data.Profile;

/// <summary>The player's own profile as the server has it.</summary>
public sealed class UserData : IData
{
    [DataName("nickname")] public string nickname = "";
    [DataName("lobby_name")] public string lobbyName = "";
    [DataName("league")] public string leagueId = "";
    [DataName("rating")] public int rating;
    /// <summary>Below this the rating can't fall.</summary>
    [DataName("fallproof_rating")] public int fallproofRating;
    [DataName("max_reached_rating")] public int maxRating;
    [DataName("last_deck")] public LastDeckData lastDeck = new();
    [DataName("last_deck_pve")] public LastDeckData lastDeckPvE = new();
    [DataName("last_deck_pvp")] public LastDeckData lastDeckPvP = new();
    /// <summary>All experience since the first day.</summary>
    [DataName("exp")] public int exp;
    [DataName("level")] public int level;
    [DataName("biomes")] public UserBiomeData biomes = new();
}

public sealed class LastDeckData : IData
{
    [DataName("deck")] public CardId[] deck = [];
}

public sealed class UserBiomeData : IData
{
    [DataName("active_biome")] public string activeBiomeId = "";
    [DataName("allowed_biomes")] public string[] allowedBiomeIds = [];
}
