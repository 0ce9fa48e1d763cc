/*
 * Adds to a shop item what an offer of the bank needs: its group, the uid of its purchase and a
 * type that each concrete subclass states. Prices come in ready, or as item lines that the second
 * constructor wraps into one price.
 */
using Halden.Data;

namespace Halden.Shops.Offers;

/// <summary>
/// Unknonwn stands first and so is the default value of the enum.
/// </summary>
public enum OfferTypeEnum { Unknonwn, Base, Special }

/// <summary>An offer of the bank shop.</summary>
public abstract class ShopOfferModel(
    string id, string groupId, string? adActionId, string? name, string? description, string? icon, string? headerRibbonIcon,
    string? productName, string? productId, uint purchaseUid, PriceModel[] prices, ItemData[] rewards)
    : ShopItemModel(id, adActionId, name, description, icon, headerRibbonIcon, productName, productId, prices, rewards)
{
    /// <param name="price">The lines of its only price; without any it has none.</param>
    protected ShopOfferModel(
        string id, string groupId, string? adActionId, string? name, string? description, string? icon, string? headerRibbonIcon,
        string? productName, string? productId, uint purchaseUid, ItemData[] price, ItemData[] rewards)
        : this(id, groupId, adActionId, name, description, icon, headerRibbonIcon, productName, productId, purchaseUid,
            prices: price.Length > 0 ? [new PriceModel(price)] : [], rewards)
    { }

    public uint PurchaseUid { get; } = purchaseUid;
    public string GroupId { get; } = groupId;
    public abstract OfferTypeEnum OfferType { get; }

    public void MarkAsSold()
    {
        var own = GetPrices();
        // Each price is replaced by a purchased copy in the array itself, so this relies on
        // GetPrices returning the array the model keeps. An offer without prices is left
        // unchanged.
        for (int i = 0; i < own.Length; i++) own[i] = new(own[i], isPurchased: true);
    }
}
