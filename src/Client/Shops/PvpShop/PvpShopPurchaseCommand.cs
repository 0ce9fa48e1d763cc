/*
 * Asks the game server to sell one item of the PvP shop, naming the level, the item's slot and the
 * key of the chosen price.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Shops.PvpShop;

[CommandData(BackEnum.Game, "xserver.pvp_shop_buy")]
public sealed class PvpShopPurchaseCommand() : IData
{
    public const string SoftKey = "price_soft", HardKey = "price_hard", FilmKey = "";

    [DataName("region")] public int levelIndex;
    [DataName("item")] public int itemIndex;
    [DataName("price_ident")] public string priceKey = FilmKey;

    /// <param name="level">Counts from 1, unlike on the wire.</param>
    public PvpShopPurchaseCommand(int level, int itemIndex, string priceKey) : this()
    {
        // Level 1 goes out as region 0; itemIndex is sent unchanged.
        levelIndex = level - 1;
        this.itemIndex = itemIndex;
        this.priceKey = priceKey;
    }
}
