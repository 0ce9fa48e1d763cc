using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

/// <summary>A special offer as the server sends it. What the player sees of its rewards comes from the client's part.</summary>
public sealed class ShopSpecialOfferData : IData
{
    [DataName("product_id")] public string? productId;
    [DataName("product_name")] public string? productName;
    /// <summary>On the server's clock.</summary>
    [DataName("endtime")] public long endtime;
    [DataName("rewards")] public ItemData[] rewards = [];
    [DataName("price")] public ItemData? price;
    [DataName("client")] public ShopSpecialOfferClientData client = new();
}

/// <summary>Where a special offer is shown, and how it looks.</summary>
public sealed class ShopSpecialOfferClientData : IData
{
    /// <summary>In percent.</summary>
    [DataName("discount")] public int discount;
    [DataName("show_hud")] public bool isShowWidget;
    [DataName("show_popup")] public bool isShowFullScreen;
    [DataName("show_shop")] public bool isShowInShop;
    /// <summary>Goes first when the popup chooses an offer.</summary>
    [DataName("show_weight")] public bool showWeight;
    /// <summary>The least seconds between two times that this offer shows itself.</summary>
    [DataName("popup_cooldown")] public int popupCooldown;
    [DataName("layout")] public ShopSpecialOfferLayout layout = new();
}

/// <summary>The templates of a special offer, and what they show.</summary>
public sealed class ShopSpecialOfferLayout : IData
{
    [DataName("bank_blueprint_name")] public string shopBlueprintName = "";
    [DataName("widget_blueprint")] public string widgetBlueprintId = "";
    [DataName("full_screen_offer_blueprint_name")] public string popupBlueprintId = "";
    [DataName("meta")] public SpecialOfferMetaData meta = new();

    public ShopSpecialOfferLayout Clone()
    {
        var copy = (ShopSpecialOfferLayout)MemberwiseClone();
        copy.meta = meta.Clone();
        return copy;
    }
}
