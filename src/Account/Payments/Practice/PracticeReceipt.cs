using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Payments.Practice;

/// <summary>One purchase in the practice store. The store keeps and signs it; the server believes it by the signature.</summary>
/// <param name="Payload">What the buyer gave with it; it holds the account service's transaction id.</param>
/// <param name="PaidAt">In milliseconds since 1970. Before that moment the payment is deferred.</param>
public sealed record PracticeReceipt(
    [property: JsonProperty("orderId")] string OrderId,
    [property: JsonProperty("productId")] string ProductId,
    [property: JsonProperty("payload")] string? Payload,
    [property: JsonProperty("purchaseTime")] long PaidAt)
{
    public const string ItemType = "inapp";

    public string ToJson() => JsonConvert.SerializeObject(this);

    public static string Sign(string json)
    {
        string key = KinlaySettings.Config?.Store.ReceiptKey ?? throw new InvalidOperationException("No key for receipts is set");
        return Convert.ToBase64String(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(json)));
    }

    public static bool IsSigned(string json, string signature) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Sign(json)), Encoding.UTF8.GetBytes(signature));

    /// <summary>Names the purchase in a log, which must not hold a receipt.</summary>
    public override string ToString() => $"{ProductId}:{OrderId}";
}
