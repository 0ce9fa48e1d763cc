/*
 * Carries the shop's state from the server: the player's experience and, for each level, goods
 * with their reward, film and price tracks. PvpShopPresenter turns it into models and then
 * triggers OnPvpShopUpdated, on which the button at home redraws.
 */
using Halden.Data;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Shops.PvpShop;

[CommandData("xclient.sync.pvp_shop")]
public sealed class OnSyncPvpShopCommand : IData
{
    [DataName("data/data/pvp_shop_exp")] public int exp;
    /// <summary>
    /// Null differs from empty: both leave the shop without levels, but on null the presenter also
    /// keeps the experience it had.
    /// </summary>
    [DataName("data/data/regions")] public LevelData[]? levels;

    public sealed class LevelData : IData
    {
        [DataName("items")] public RewardData[] rewardItems = [];

        public sealed class RewardData : IData
        {
            [DataName("ad_action")] public string? adActionId;
            [DataName("ad_action_showed")] public bool isAdShown;
            [DataName("price_progression/price_soft")] public PriceData? softPrice;
            [DataName("price_progression/price_hard")] public PriceData? hardPrice;
            [DataName("reward")] public ItemData[] oneReward = [];

            public sealed class PriceData : IData
            {
                /// <summary>One step for each purchase.</summary>
                [DataName("prices")] public ItemData[][] prices = [];
                /// <summary>
                /// Indexes prices from 0: with three steps, 3 means sold out unless the track is
                /// unlimited.
                /// </summary>
                [DataName("progress")] public int progressIndex;
                /// <summary>The last step can be paid again and again.</summary>
                [DataName("unlimited")] public bool unlimited;
            }
        }
    }
}

/// <summary>The server has sent the shop anew.</summary>
public sealed class OnPvpShopUpdated;
