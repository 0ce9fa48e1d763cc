/*
 * Answers the two requests of a purchase whose payment the game has stored before. Create checks
 * that the payment is the signed-in player's own, unpaid, admitted and for the named product, and
 * returns a transaction under the payment's id. Update judges a signed receipt or a mock one, and
 * both ways end in Accept, which completes a payment once. Requests that can't be read or matched
 * to a session throw a Refusal, while a receipt that fails its checks gets a reply with an error
 * message.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Payments.Practice;
using Quillfen.Network.Http;
using Server.Accounts;
using Server.Host;

namespace Server.Payments;

/// <summary>The account service's half of a purchase for money: it lets a payment go to the store and judges the receipt.</summary>
public sealed class PaymentBackend(PaymentStore store, Purchases purchases, Sessions sessions, DeveloperMode developerMode)
{
    /// <summary>
    /// Stands before the session id in a mock update; a session id without it is used as it is.
    /// </summary>
    const string mockSessionPrefix = "test_sid:";

    [Serves("/api/payment/create")]
    public HttpResponse Create(HttpRequest request)
    {
        var body = AccountService.Read(request) ?? throw new Refusal("The payment can't be read");
        string? sid = HttpExtentions.ParseQueryString(request.Uri.Query, shouldDecode: true).GetValueOrDefault("sid");
        if (body.ContainsKey("fake")) developerMode.Demand("A mock payment");
        // Admit raises an event whose handlers may refuse, so it comes only after the payment is
        // known to be the player's own and unpaid.
        var payment = FindOwn(NumberAt(body, "payload.deferred_payment_id"), sid);
        if (payment.PaidBy != null) throw new Refusal("The payment is paid already");
        purchases.Admit(payment);
        if (TextAt(body, "data.product_id") != payment.ProductId) throw new Refusal("The payment is for another product");

        // A product that can't be read as a practice product costs 0 here.
        float price = (float)(PracticeProduct.Read(payment.ProductId)?.Price ?? 0);
        var transaction = new PaymentTransaction
        {
            Id = payment.Id,
            RequestedCurrency = PracticeProduct.Currency,
            RequestedAmount = price,
            TransactionCurrency = PracticeProduct.Currency,
            TransactionAmount = price,
            UsdAmount = price,
        };
        return Answer(request, new PaymentResponse { Transaction = transaction, Service = new() { Id = PriceCatalogue.ServiceId } });
    }

    /// <summary>A signed receipt needs no session: it names its payment, and the payment names its player.</summary>
    [Serves("/payment/update/")]
    public HttpResponse Update(HttpRequest request)
    {
        var body = AccountService.Read(request) ?? throw new Refusal("The update can't be read");
        // The reply is a list even for its single item, and for a rejected one too.
        return Answer(request, new[] { body.ContainsKey("fake") ? JudgeMock(body) : JudgeReceipt(body) });
    }

    PaymentUpdateResponse JudgeReceipt(JObject body)
    {
        // The signature is checked against this very text, so it must not be parsed and written
        // anew before that.
        string json = TextAt(body, "purchase.originalJson") ?? "";
        if (Read<PracticeReceipt>(json) is not { OrderId: not null, ProductId: not null } receipt) throw new Refusal("The receipt can't be read");
        var item = new PaymentUpdateResponse { TransactionId = receipt.OrderId, ProductId = receipt.ProductId };
        if (!PracticeReceipt.IsSigned(json, TextAt(body, "purchase.signature") ?? "")) return Reject(item, "The signature is wrong");

        // The purchase package carries the transaction id bare, the old plug-in within an object.
        var payload = Read<JToken>(receipt.Payload);
        // Both 17 and {"request_id": 17} lead to payment 17, since "$" selects the root itself.
        var payment = store.Find(NumberAt(payload, payload is JObject ? "request_id" : "$"));
        if (payment == null || payment.ProductId != receipt.ProductId) return Reject(item, "No such payment was begun");
        return Accept(item, payment);
    }

    /// <summary>
    /// A mock has no signature, so it needs developer mode and the session of the payment's player.
    /// Its order id comes from the payment's id, so a repeated mock counts as the same purchase.
    /// </summary>
    PaymentUpdateResponse JudgeMock(JObject body)
    {
        developerMode.Demand("A mock payment");
        var payment = FindOwn(NumberAt(body, "fake"), TextAt(body, "sid")?.Replace(mockSessionPrefix, ""));
        return Accept(new() { TransactionId = $"mock-{payment.Id}", ProductId = payment.ProductId, Fake = true }, payment);
    }

    /// <summary>A purchase that comes again is answered alike and gives nothing more.</summary>
    PaymentUpdateResponse Accept(PaymentUpdateResponse item, Payment payment)
    {
        // If order A pays payment 7, A for 7 again is accepted without a second Complete, B for 7
        // is rejected, and so is A for payment 8, because A is spent.
        string orderId = item.TransactionId!;
        if (payment.PaidBy == null)
        {
            if (store.IsSpent(orderId)) return Reject(item, "This purchase has paid something else already");
            purchases.Complete(payment, orderId);
        }
        else if (payment.PaidBy != orderId) return Reject(item, "Another purchase has paid this already");
        item.Result = PaymentUpdateResponse.Accepted;
        return item;
    }

    /// <summary>
    /// Result stays unset; only Accept fills it.
    /// </summary>
    static PaymentUpdateResponse Reject(PaymentUpdateResponse item, string reason)
    {
        item.ErrorMessage = reason;
        return item;
    }

    /// <summary>
    /// Another player's payment is refused in the same words as one that does not exist.
    /// </summary>
    Payment FindOwn(int? id, string? sid)
    {
        var session = sessions.FindBySid(sid) ?? throw new Refusal("Nobody is signed in");
        return store.Find(id) is { } payment && payment.Player == session.Player ? payment : throw new Refusal("No such payment was begun");
    }

    /// <summary>
    /// Only a plain value gives text; a missing path, an object or an array gives null.
    /// </summary>
    static string? TextAt(JToken? root, string path) => (string?)(root?.SelectToken(path) as JValue);
    /// <summary>
    /// Takes 12 and "12" alike; null stands for no number and for one beyond the range of int.
    /// </summary>
    static int? NumberAt(JToken? root, string path) => int.TryParse(TextAt(root, path), out int number) ? number : null;

    /// <summary>
    /// Broken JSON becomes null, so that each caller decides what it means; other exceptions pass
    /// through.
    /// </summary>
    static T? Read<T>(string? json) where T : class
    {
        try
        {
            return Tools.JSONDeserialize<T>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>
    /// The status is 200 for a rejection as well, so the client has to look into the reply.
    /// </summary>
    static HttpResponse Answer(HttpRequest request, object reply) => new(request, 200, HttpBody.Json(JsonConvert.SerializeObject(reply)));
}
