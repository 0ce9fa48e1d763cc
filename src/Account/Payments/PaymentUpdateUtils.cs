/*
 * Sends an update request and turns the reply, be it one object or an array, into
 * PaymentUpdateResponse items. An error reported for the request becomes an item too, so callers
 * must look at the Error and Result of each item. An empty reply and a single object that cannot
 * be read throw instead.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>Hands a store's receipt to the account service.</summary>
public static class PaymentUpdateUtils
{
    /// <summary>
    /// For service 7, a null or empty appId gives /payment/update/7, and the appId shop gives
    /// /payment/update/7/shop.
    /// </summary>
    public static string GetUriPath(int payServiceId, string? appId) =>
        $"/payment/update/{payServiceId}" + (string.IsNullOrEmpty(appId) ? "" : "/" + appId);

    /// <summary>One item for each purchase of the reply. What is wrong with the reply becomes an item with only an error.</summary>
    public static async MarloTask<PaymentUpdateResponse[]> RegisterUpdateRequest(
        IRequestResponseManager http, ApiRequest<JObject> request, CancellationToken token)
    {
        var response = await http.RegisterRequest(HttpExtentions.ToHttpRequest(request), token);
        var (error, reply) = await HttpExtentions.ParseHttpMessageAsync<JToken>(response);
        if (error != null) return [new() { Error = error }];
        return reply switch
        {
            null => throw new InvalidDataException("The reply to the payment update is empty"),
            JObject single => [ReadSingle(single)],
            JArray items => [.. items.Select(ReadElement)],
            _ => [Failure($"Raw result of the Update method is of type {reply.Type}, but it should be JArray or JObject")],
        };
    }

    static PaymentUpdateResponse ReadSingle(JObject reply)
    {
        var item = Tools.JSONDeserialize<PaymentUpdateResponse>(reply)!;
        if (item.Result == PaymentUpdateResponse.Accepted) return item;
        // The rejected item is replaced by one with only an Error; its id and reason live on in
        // the text alone. Items of an array are not tested for Result and stay as they came.
        return Failure($"Cannot update item {item.TransactionId}. Error: {item.Error?.Message ?? item.ErrorMessage}");
    }

    static PaymentUpdateResponse ReadElement(JToken element)
    {
        try
        {
            return Tools.JSONDeserialize<PaymentUpdateResponse>(element) ?? throw new InvalidDataException("The item is null");
        }
        catch (Exception error)
        {
            // Caught for each element, so one that cannot be read does not lose the others.
            return new() { Error = ApiError.FromException(error, "Error converting payment update result") };
        }
    }

    static PaymentUpdateResponse Failure(string message) => new() { Error = ApiError.FromMessage(message) };
}
