using Halden.Data;

namespace Halden.Shops.Offers;

/// <summary>An offer of the bank shop.</summary>
public abstract class ShopOfferModel(
    string id, string groupId, uint purchaseUid, string? adActionId,
    string? name, string? description, string? icon, string? headerRibbonIcon,
    string? productName, string? productId, PriceModel[] prices, ItemData[] rewards)
    : ShopItemModel(id, adActionId, name, description, icon, headerRibbonIcon, productName, productId, prices, rewards)
{
    public uint PurchaseUid { get; } = purchaseUid;
    public string GroupId { get; } = groupId;
}
