using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

/// <summary>Asks for the special offers. It is the last question of a client that comes home.</summary>
[CommandData(BackEnum.Game, "xserver.sync_offers")]
public sealed class ForceSyncOffersCommand : IData;

/// <summary>Asks for the goods of the shop.</summary>
[CommandData(BackEnum.Game, "xserver.sync_store")]
public sealed class ForceSyncBankCommand : IData;

/// <summary>Buys an offer, whatever pays for it; always with a transaction.</summary>
[CommandData(BackEnum.Game, "xserver.store_buy")]
public sealed class PurchaseOfferCommand(string offerId, string groupId) : IData
{
    [DataName("ident")] public string offerId = offerId;
    [DataName("group")] public string groupId = groupId;

    PurchaseOfferCommand() : this("", "") { }
}

/// <summary>Replaces all offers of the bank, the daily deals too.</summary>
[CommandData("xclient.sync.store")]
public sealed class OnSyncBankCommand : IData
{
    [DataName("data")] public Dictionary<string, ShopOneOfferData[]> groups = [];
}

[CommandData("xclient.sync.daily_deals")]
public sealed class OnSyncDailyCommand : IData
{
    [DataName("data")] public ShopOneOfferData[] data = [];
}

/// <summary>Replaces all special offers.</summary>
[CommandData(BackEnum.Game, "xclient.sync.offers")]
public sealed class OnSyncOffersCommand : IData
{
    [DataName("data/current_offers")] public Dictionary<string, ShopSpecialOfferData> currentOffers = [];
}

/// <summary>Some offers have changed or gone; the others stay.</summary>
[CommandData("xclient.store_update")]
public sealed class OnBankUpdateCommand : IData
{
    /// <summary>By the ids of their groups.</summary>
    [DataName("items")] public Dictionary<string, ShopOneOfferData[]> items = [];
    [DataName("removed")] public string[] removeItemsIds = [];
}

/// <summary>The server waits for the store's payment of an offer.</summary>
[CommandData(BackEnum.Game, "xclient.payment.request_accepted")]
public sealed class OnPaymentRequestAccepted : IData
{
    [DataName("product")] public string product = "";
    [DataName("offer_id")] public string offerId = "";
    [DataName("payment_id")] public uint paymentId;

    public string Product => product;
    public string OfferId => offerId;
    public uint PaymentId => paymentId;
}

/// <summary>The payment has reached the server.</summary>
[CommandData("xclient.shop_confirm_purchase")]
public sealed class OnBuyOfferConfirmCommand : IData
{
    [DataName("offer")] public ShopOneOfferData offer = new();
}
