/*
 * Carries the guild settings that come with the configuration, unlocking rating and price.
 */
using Quillfen.Stratum.Data;

namespace Halden.Guilds;

public sealed class GuildConfigData : IData
{
    [DataName("guilds_unlocked_rating")] public int unlockRating;
    /// <summary>In coins.</summary>
    [DataName("guilds_create_price_soft")] public int createPrice;
}
