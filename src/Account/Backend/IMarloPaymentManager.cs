using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Payments;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

/// <summary>Sells for real money, as long as a player is signed in.</summary>
public interface IMarloPaymentManager<in TProductItem> where TProductItem : MarloPaymentItem
{
    /// <summary>A product of the store, whether it can be bought now, and why not.</summary>
    event Action<string, bool, string?>? StoreItemAvailableToPurchaseChanged;
    event Action<ItemPurchaseSucceededData>? ItemPurchaseSucceeded;

    /// <summary>Brings the catalogue in the server data up to date.</summary>
    /// <param name="extraHttpArgs">What the backend shall know beside the currency.</param>
    MarloTask<LoadInfoResult> LoadInfo(Dictionary<string, string>? extraHttpArgs, CancellationToken token);

    /// <param name="extraData">Goes with the payment.</param>
    MarloTask<BuyResult> Buy(TProductItem? item, JObject extraData, CancellationToken token);

    bool CheckItemStoreIsAvailable(TProductItem? item);
}
