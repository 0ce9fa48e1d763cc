/*
 * Turns the data of one bank offer into a shop model, working out its prices before the base
 * constructor runs.
 */
using Halden.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.Offers;

/// <summary>An offer that stands on a line of the shop.</summary>
public sealed class ShopBaseOfferModel : ShopOfferModel
{
    public ShopBaseOfferModel(string groupId, ShopOneOfferData data)
        : base(data.id, groupId, data.adActionId, data.name, description: null, data.icon, data.headerRibbonIcon,
            data.product, data.productId, purchaseUid: 0, ReadPrices(data), data.rewards)
    {
        // Zero or less sets no discount time.
        if (data.discountTime > 0) SetDiscountTime(data.discountTime);
    }

    public override OfferTypeEnum OfferType => OfferTypeEnum.Base;

    static PriceModel[] ReadPrices(ShopOneOfferData data)
    {
        // An advertisement comes first: a listed price beside it is ignored.
        if (!string.IsNullOrEmpty(data.adActionId)) return [new(data.adActionId, data.isSold)];
        // The discount arrives in percent, so 25 becomes 0.25.
        if (data.price != null) return [new(data.price, data.isSold, data.discount / 100f)];
        // A product id alone is a valid case without a price here; only an offer with neither is
        // logged.
        if (string.IsNullOrEmpty(data.productId)) EngineConsole.LogError($"Price for '{data.id}' is empty");
        return [];
    }
}
