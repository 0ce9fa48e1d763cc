using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Payments.Store;

public interface IEngineIapReceiptParser
{
    /// <summary>The body of the payment update; null on a platform without a store. A receipt that cannot be read throws.</summary>
    JObject? Parse(string? receipt);
}

/// <summary>Takes out of a store's receipt what the account service needs to judge it.</summary>
public sealed class EngineIapReceiptParser(Platform platform) : IEngineIapReceiptParser
{
    public JObject? Parse(string? receipt)
    {
        if (platform == Platform.ANDROID) return ParseAndroid(receipt);
        if (platform == Platform.IOS) return ParseIos(receipt);
        Log.Error($"{nameof(EngineIapReceiptParser)}.{nameof(Parse)} can't parse at platform {platform}. Return null");
        return null;
    }

    static JObject ParseAndroid(string? receipt)
    {
        var payload = Read<GoogleIAPPayload>(Read<GoogleIAPProduct>(receipt).Payload);
        var details = Read<GoogleIAPSkuDetails>(payload.SkuDetails?.FirstOrDefault());
        var purchase = new JObject { ["originalJson"] = payload.Json, ["itemType"] = details.ItemType, ["signature"] = payload.Signature };
        return new() { ["purchase"] = purchase };
    }

    static JObject ParseIos(string? text)
    {
        var receipt = Read<IosReceipt>(text);
        return new() { ["receipt_data"] = receipt.Payload, ["transaction"] = receipt.TransactionId };
    }

    static T Read<T>(string? text) => Tools.JSONDeserialize<T>(text) ?? throw new InvalidDataException($"The receipt has no {typeof(T).Name}");

    public sealed class GoogleIAPProduct
    {
        [JsonProperty("Payload")] public string? Payload { get; set; }
    }

    public sealed class GoogleIAPPayload
    {
        [JsonProperty("json")] public string? Json { get; set; }
        [JsonProperty("signature")] public string? Signature { get; set; }
        [JsonProperty("skuDetails")] public string[]? SkuDetails { get; set; }
    }

    public sealed class GoogleIAPSkuDetails
    {
        [JsonProperty("productId")] public string? ProductId { get; set; }
        [JsonProperty("type")] public string? ItemType { get; set; }
    }

    public sealed class IosReceipt
    {
        [JsonProperty("Payload")] public string? Payload { get; set; }
        [JsonProperty("TransactionId")] public string? TransactionId { get; set; }
    }
}
