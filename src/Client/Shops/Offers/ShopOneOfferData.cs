using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

/// <summary>An offer of the bank as the server sends it.</summary>
public sealed class ShopOneOfferData : IData
{
    public enum OfferType
    {
        [DataName("base_pack")] BasePack,
        [DataName("special")] Special,
    }

    [DataName("product")] public string? product;
    [DataName("product_id")] public string? productId;
    /// <summary>Added to what the player owns when a payment is confirmed, without being shown.</summary>
    [DataName("contents")] public ItemData[] contents = [];
    [DataName("ident")] public string id = "";
    [DataName("ad_action")] public string? adActionId;
    [DataName("is_sold")] public bool isSold;
    /// <summary>In percent.</summary>
    [DataName("client/discount")] public int discount;
    /// <summary>Empty for a gift; absent where a film or real money pays.</summary>
    [DataName("price")] public ItemData[]? price;
    [DataName("rewards")] public ItemData[] rewards = [];
    [DataName("client/layout/type")] public OfferType type;
    [DataName("client/layout/meta/name")] public string? name;
    [DataName("client/layout/meta/icon")] public string? icon;
    [DataName("client/layout/meta/header_ribbon")] public string? headerRibbonIcon;
    /// <summary>The seconds of a countdown that begins anew whenever it ends; 0 for none.</summary>
    [DataName("client/layout/meta/discount_time")] public float discountTime;
}
