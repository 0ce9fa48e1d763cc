/*
 * Pairs events and their states with their names in the data; Unknown is 0, the default.
 */
using Quillfen.Stratum.Data;

namespace Halden.InGameEvents;

public enum InGameEventTypeEnum
{
    Unknown,
    [DataName("pvp_shop")] PvpShop,
    [DataName("top_league")] TopLeague,
    [DataName("daily_deals")] DailyDeals,
}

public enum InGameEventStateTypeEnum
{
    Unknown,
    [DataName("active")] Active,
    [DataName("on_cooldown")] Inactive,
}
