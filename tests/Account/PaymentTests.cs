/*
 * Takes purchases through FakePaymentProvider, with a MockPaymentDialog standing for the
 * developer's choice and the link's Trouble for the account service. A purchase first asks the
 * service for a transaction; when success is chosen, an update follows, and its reply decides the
 * outcome. Init has to precede Buy, which otherwise fails. The Buy helper turns the completion
 * into one line of text that the tests compare.
 */
using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Payments;
using Quillfen.Network.Http;

namespace Tests;

/// <summary>Purchases of a development session, which end as the developer says.</summary>
public sealed class PaymentTests
{
    /// <summary>
    /// A null update marks the rows in which no second request is examined. Outcomes are compared
    /// by their beginning only, so the last row need not hold the whole exception text. Even after
    /// a success is chosen, a result of 0 or an empty array fails the purchase.
    /// </summary>
    [Theory]
    [InlineData(MockPaymentDialogResult.SuccessResponse, """[{"result": 1}]""", "SUCCESS")]
    [InlineData(MockPaymentDialogResult.SuccessResponse, """[{"result": 0}]""",
        "FAILED: Result of the payment.update should be 1 for the mock payment. But instead it is 0")]
    [InlineData(MockPaymentDialogResult.SuccessResponse, "[]", "FAILED: Result array is empty!")]
    [InlineData(MockPaymentDialogResult.FailResponse, null, "FAILED: Mocking payment with failure.")]
    [InlineData(MockPaymentDialogResult.Cancel, null, "CANCELLED: Operation was cancelled by user!")]
    [InlineData(MockPaymentDialogResult.SuccessDeferredPurchase, null, "DEFERRED: unknown error")]
    [InlineData(MockPaymentDialogResult.UseRealPayment, null, "FAILED: System.NotImplementedException: You're using fake payment provider.")]
    public void A_purchase_ends_as_chosen(MockPaymentDialogResult choice, string? update, string outcome)
    {
        using var game = new HeadlessGame();
        // The row's reply goes only to the update's path; another path gets transaction 12.
        string ReplyTo(string path) => path == "/payment/update/0" ? update! : """{"transaction": {"id": 12}}""";
        game.Link.Trouble = request => new(request, 200, HttpBody.Json(ReplyTo(request.Uri.AbsolutePath)));
        var provider = Provider(game, new MockPaymentDialog(choice));
        provider.Init(null);
        Assert.StartsWith(outcome, Buy(game, provider));
        var body = JObject.Parse(game.Link.Calls[0].Body!.AsText());
        // A real payment leaves "fake" out of the first request, and casting the missing token to
        // int? gives null. The other choices send 1.
        Assert.Equal(choice == MockPaymentDialogResult.UseRealPayment ? null : 1, (int?)body["fake"]);
        Assert.Equal("gems", (string?)body["data"]!["product_id"]);
        // In the update, "fake" carries the transaction id from the first reply, hence 12.
        if (update != null) Assert.Equal("12", (string?)JObject.Parse(game.Link.Calls[1].Body!.AsText())["fake"]);
    }

    [Fact]
    public void Without_a_payment_nothing_is_bought()
    {
        using var game = new HeadlessGame();
        // The status is 200, so the refusal can be recognised only by the error in the body, whose
        // message becomes the buyer's.
        game.Link.Trouble = request => new(request, 200, HttpBody.Json("""{"error": {"code": 1234, "msg": "Not for sale"}}"""));
        var provider = Provider(game, MockPaymentDialog.Success);
        // The same provider is used before and after Init, which shows that an early attempt does
        // not spoil it.
        Assert.Equal("FAILED: FakePaymentProvider was not initialized", Buy(game, provider));
        provider.Init(null);
        Assert.Equal("FAILED: Not for sale", Buy(game, provider));
    }

    static FakePaymentProvider Provider(HeadlessGame game, IMockPaymentDialog dialog) =>
        new(new() { ApiSession = new() { IsDev = true, SessionId = "session" }, HttpManager = game.Link }, dialog);

    static string Buy(HeadlessGame game, FakePaymentProvider provider)
    {
        var outcomes = new List<string>();
        provider.Buy(new()
        {
            Amount = .99f,
            ProductId = "gems",
            OnComplete = response => outcomes.Add(response.Status + (response.Error == null ? "" : ": " + response.Error.Message)),
        }, default);
        game.Run(1);
        // Holds the provider to calling OnComplete exactly once within the second that was run:
        // none or two fails the test.
        return Assert.Single(outcomes);
    }
}
