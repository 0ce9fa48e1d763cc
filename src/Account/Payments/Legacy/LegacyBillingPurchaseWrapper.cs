/*
 * Holds the data of a BillingPurchase under the property names that IGooglePurchase prescribes,
 * filled in one go by CreateWrapper.
 */
using Quillfen.Kinlay.Payments.Practice;

namespace Quillfen.Kinlay.Payments.Legacy;

public sealed class LegacyBillingPurchaseWrapper : IGooglePurchase
{
    /// <summary>
    /// The plug-in's own description, taken when the wrapper is made; later changes to the
    /// properties do not show in it.
    /// </summary>
    string? text;

    public string? packageName { get; set; }
    public string? orderId { get; set; }
    public string productId { get; set; } = "";
    public string? developerPayload { get; set; }
    public string? itemType { get; set; }
    public long purchaseTime { get; set; }
    public GooglePurchaseStateWrapper purchaseState { get; set; }
    public string? purchaseToken { get; set; }
    public string? signature { get; set; }
    public string? originalJson { get; set; }

    /// <summary>
    /// The state is cast by its number, so the plug-in has to count as GooglePurchaseStateWrapper
    /// does: 1 becomes Canceled. A number outside 0 to 2 is not rejected and travels on as a value
    /// without a name.
    /// </summary>
    public static LegacyBillingPurchaseWrapper CreateWrapper(BillingPurchase purchase) => new()
    {
        packageName = purchase.PackageName,
        orderId = purchase.OrderId,
        productId = purchase.ProductId,
        developerPayload = purchase.DeveloperPayload,
        itemType = purchase.Type,
        purchaseTime = purchase.PurchaseTime,
        purchaseState = (GooglePurchaseStateWrapper)purchase.State,
        purchaseToken = purchase.Token,
        signature = purchase.Signature,
        originalJson = purchase.OriginalJson,
        text = purchase.ToString(),
    };

    public override string? ToString() => text;
}
