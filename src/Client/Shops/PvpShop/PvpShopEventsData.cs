/*
 * Holds the shop's game data: the requirements that unlock the shop and those that open its
 * levels.
 */
using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Shops.PvpShop;

public sealed class PvpShopEventsData : IData
{
    /// <summary>One requirement each: the experience that opens the level.</summary>
    [DataName("regions")] public PvpShopLevelData[] pvpShopLevels = [];
    [DataName("reqs")] public RequirementData[] reqs = [];

    /// <summary>
    /// A threshold's position equals its level's index only while each level has exactly one
    /// requirement; a second one would shift all later levels.
    /// </summary>
    public int[] GetThresholds() => [.. pvpShopLevels.SelectMany(level => level.reqs).Select(req => req.count)];

    public sealed class PvpShopLevelData : IData
    {
        [DataName("reqs")] public RequirementData[] reqs = [];
    }
}
