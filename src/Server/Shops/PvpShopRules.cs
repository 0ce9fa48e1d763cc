using Quillfen.Stratum.Data;

namespace Server.Shops;

/// <summary>The section "duel_shop" of server.json.</summary>
public sealed class PvpShopRules : IData
{
    [DataName("match/win")] public Earnings win = new();
    [DataName("match/draw")] public Earnings draw = new();
    [DataName("match/loss")] public Earnings loss = new();
    [DataName("coins_for_a_badge_left")] public int coinsForABadgeLeft;
    [DataName("levels")] public Good[][] levels = [];

    public sealed class Earnings : IData
    {
        [DataName("badges")] public int badges;
        [DataName("exp")] public int exp;
    }

    /// <summary>Sold once for each step of its prices in badges and in gems, or once for a film.</summary>
    public sealed class Good : IData
    {
        [DataName("reward")] public string reward = "";
        [DataName("badges")] public int[] badges = [];
        [DataName("gems")] public int[] gems = [];
        [DataName("ad_action")] public string? adAction;
    }
}
