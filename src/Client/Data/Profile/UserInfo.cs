/*
 * Holds the part of a player's profile that others may see, filled by DataName keys;
 * UserProfileModel takes its values from it for display.
 */
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Data.Profile;

/// <summary>What everybody may know of a player.</summary>
public sealed class UserInfo : IData
{
    [DataName("id")] public PlayerId userId;
    [DataName("nickname")] public string nickname { get; set => field = value ?? ""; } = "";
    [DataName("last_deck")] public CardId[] lastDeck = [];
    [DataName("last_deck_pve")] public CardId[] lastDeckPvE = [];
    [DataName("last_deck_pvp")] public CardId[] lastDeckPvP = [];
    [DataName("rating")] public int rating;
    [DataName("level")] public int level;
    [DataName("league")] public string leagueId = "";
    /// <summary>
    /// Never null, which UserProfileModel's constructor relies on when it reads through it.
    /// </summary>
    [DataName("biomes")] public UserBiomeData biomes { get; set => field = value ?? new(); } = new();
}
