/*
 * Buys through StoreBuyer, which joins a practice store, a payment provider and the replies of an
 * account service, and compares the texts in Heard, the requests in Updates and the purchases left
 * in OpenPurchases. A test sets up replies, files or the player's choice first, then buys, and
 * lets game time pass with Run so that waiting tasks and retries come due. An update that finds no
 * reply in the queue goes well. The last tests drive the gateway, its adapter, the receipt parser
 * or the emulator directly.
 */
using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Payments.Legacy;
using Quillfen.Kinlay.Payments.Practice;
using Quillfen.Kinlay.Payments.Store;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;
using static Tests.StoreBuyer;

namespace Tests;

/// <summary>A purchase between the store and an account service that answers badly.</summary>
public sealed class StoreProviderTests
{
    /// <summary>
    /// A raw string without interpolation: $ITEM goes into the queue as it stands, and the text is
    /// no JSON until something is put in its place.
    /// </summary>
    const string recoverable = """[{$ITEM, "recoverable": true}]""";

    [Theory]
    [InlineData(false, "42", 3)]
    [InlineData(true, """{"request_id":42}""", 10)]
    public void A_purchase_is_consumed_after_its_receipt_which_no_log_shows(bool isLegacy, string payload, int keys)
    {
        using var buyer = new StoreBuyer(isLegacy).Start();
        var log = new List<string>();
        void Hear(string text, string stackTrace, ConsoleLineKind kind) => log.Add(text);
        EngineConsole.Received += Hear;
        buyer.Buy();
        EngineConsole.Received -= Hear;

        Assert.Equal(["pending", "SUCCESS", "available", "sold 0.99 USD"], buyer.Heard);
        Assert.Empty(buyer.Store.OpenPurchases);
        var purchase = (JObject)Assert.Single(buyer.Updates).Body["purchase"]!;
        Assert.Equal(keys, purchase.Count);
        Assert.Equal(payload, (string?)JObject.Parse((string)purchase["originalJson"]!)["payload"]);
        // Shows that the log was heard at all; with an empty log the next check would hold for
        // nothing.
        Assert.Contains(log, line => line.Contains(Gems));
        Assert.DoesNotContain(log, line => line.Contains((string)purchase["signature"]!));
    }

    /// <summary>
    /// Each reply breaks off at another point: an HTTP error, nothing to read, no JSON, JSON of the
    /// wrong type, an item with result 2, an array whose element is no object, and an array without
    /// the product. None of them settles the purchase, so it must be kept.
    /// </summary>
    [Theory]
    [InlineData(recoverable, "Got Recoverable Flag from Server")]
    [InlineData("500", "Http Error: ")]
    [InlineData("", "Got payment/update Exception: ")]
    [InlineData("<html>", "Error on deserializing http content: ")]
    [InlineData("true", "Raw result of the Update method is of type Boolean, but it should be JArray or JObject")]
    [InlineData("""{"transactionId": "t", "result": 2, "msg": "No"}""", "Cannot update item t. Error: No")]
    [InlineData("""["x"]""", "Error converting payment update result: ")]
    [InlineData("[]", "Server Response doesnt contain any info for current payment request. Product id = gems.0.99")]
    public void After_a_bad_reply_the_purchase_stays_open_and_is_sent_again(string reply, string error)
    {
        using var buyer = new StoreBuyer().Start();
        buyer.Replies.Enqueue(reply);
        buyer.Buy();
        // Only pending and the failure so far: the product is not available again while its
        // purchase is open. Trim takes off the space at the end of texts such as "Http Error: ",
        // so they also match when nothing follows.
        Assert.Equal(2, buyer.Heard.Count);
        Assert.StartsWith($"FAILED {error}".Trim(), buyer.Heard[1]);
        Assert.False(buyer.Provider.IsProductAvailableToPurchase(Gems));
        Assert.Single(buyer.Store.OpenPurchases);

        // The first retry comes 2 seconds later and finds the queue empty, so it succeeds. No
        // SUCCESS is heard, since the buyer's own request has already ended with FAILED.
        buyer.Game.Run(2);
        Assert.Equal(["available", "sold 0.99 USD"], buyer.Heard[2..]);
        Assert.Empty(buyer.Store.OpenPurchases);
    }

    [Fact]
    public void A_rejected_receipt_is_consumed_but_is_no_success()
    {
        using var buyer = new StoreBuyer().Start();
        // Result 0 is a final no, unlike the 2 in the test above: the purchase is consumed at
        // once, and the buyer hears of the failure after the product is available again.
        buyer.Replies.Enqueue("""[{$ITEM, "result": 0, "msg": "Forged"}]""");
        buyer.Buy();
        Assert.Equal(["pending", "available", "FAILED Forged"], buyer.Heard);
        Assert.Empty(buyer.Store.OpenPurchases);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Retries_slow_down_until_the_player_comes_back(bool isLegacy)
    {
        using var buyer = new StoreBuyer(isLegacy).Start();
        // The updates go out at about 0, 2, 7, 16, 31, 61 and 91 seconds. Resume at 100 does not
        // cut short the pause that is running, so the eighth goes out at 121, takes the last of
        // the queued replies, and is followed after only 2 seconds by the ninth, which succeeds.
        for (int reply = 0; reply < 8; reply++) buyer.Replies.Enqueue(recoverable);
        buyer.Buy();
        buyer.Game.Run(100);
        buyer.Resume();
        buyer.Game.Run(40);
        var pauses = buyer.Updates.Zip(buyer.Updates.Skip(1), (earlier, later) => (int)(later.Time - earlier.Time));
        Assert.Equal([2, 5, 9, 15, 30, 30, 30, 2], pauses);
        Assert.Empty(buyer.Store.OpenPurchases);
    }

    /// <param name="year">Of the purchase, by a clock that may have been ahead.</param>
    [Theory]
    [InlineData(false, 2025)]
    [InlineData(true, 2025)]
    [InlineData(false, 2027)]
    public void A_purchase_of_an_earlier_run_survives_a_sign_in_that_fails(bool isLegacy, int year)
    {
        long paidAt = new DateTimeOffset(year, 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();
        using var buyer = new StoreBuyer(isLegacy, file: $"[{new PracticeReceipt("old", Box, "7", paidAt).ToJson()}]");
        buyer.Provider.Init(new([Gems]));
        buyer.Game.Run(1);
        buyer.Provider.KinlayAuthorizedWithSuccess();
        // No time passes between success and error, so nothing that the success has set off may
        // send the old receipt.
        buyer.Provider.KinlayAuthorizedWithError(new());
        buyer.Game.Run(5);
        Assert.Empty(buyer.Updates);

        // Init named only Gems. Box, the product of the old purchase, is added here, and the
        // sign-in that holds then sends that purchase once and consumes it.
        Tools.JSONPopulate(new JObject { ["sku_list"] = new JArray(Gems, Box) }, buyer.Provider);
        buyer.Provider.KinlayAuthorizedWithSuccess();
        buyer.Game.Run(5);
        Assert.Single(buyer.Updates);
        Assert.Empty(buyer.Store.OpenPurchases);
    }

    [Fact]
    public void During_a_purchase_questions_wait_and_the_product_is_not_sold_again()
    {
        using var buyer = new StoreBuyer().Start();
        var choice = new TaskCompletionSource<PracticeOutcome>();
        buyer.Choice = choice.Task;
        buyer.Buy();
        var question = buyer.Provider.RequestSKU([Box, "unknown.1", Gems, Box]);
        buyer.Buy();
        Assert.Equal("FAILED Another purchase in progress", buyer.Heard[^1]);
        Assert.Equal(MarloTaskStatus.Pending, question.Status);

        choice.SetResult(PracticeOutcome.Deferred);
        buyer.Game.Run(1);
        Assert.StartsWith("DEFERRED Received receipt with status 'Deferred'", buyer.Heard[^1]);
        // The unknown id and the second Box are dropped, and Gems comes first although Box was
        // asked first.
        Assert.Equal([Gems, Box], question.Result.SKUs!.Select(info => info.productId));
    }

    [Fact]
    public void A_purchase_that_must_not_be_consumed_ends_for_its_buyer_and_stays_open()
    {
        using var buyer = new StoreBuyer().Start();
        buyer.Buy(payload: new() { ["isDisabledConsume"] = true });
        Assert.Equal(["pending", "FAILED Consuming is disabled"], buyer.Heard);
        Assert.Empty(buyer.Updates);
        Assert.Single(buyer.Store.OpenPurchases);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_store_that_cannot_read_its_purchases_sells_nothing(bool isLegacy)
    {
        using var buyer = new StoreBuyer(isLegacy);
        // A folder with the name of the store's file makes reading that file fail; it has to exist
        // before Start.
        Directory.CreateDirectory(buyer.Game.App.Scope.Get<PlayerFolder>().PathOf(PracticeStore.FileName));
        buyer.Game.ExpectErrors("Unable to connect to the");
        buyer.Start().Buy();
        Assert.Single(buyer.Heard, outcome => outcome.StartsWith("FAILED"));
    }

    [Fact]
    public void Of_two_purchases_that_wait_for_a_fetch_the_second_is_refused_and_an_empty_update_finds_the_first()
    {
        using var buyer = new StoreBuyer();
        var package = new PracticePurchasing(buyer.Store);
        var adapter = new EngineIapGatewayAdapter(new EngineIapGateway(package, Platform.IOS));
        var pending = new List<string>();
        adapter.OnPendingPurchase += report => pending.Add(report.Data!.Id);
        adapter.Initialize([Gems]);
        buyer.Game.Run(.2);

        // Box was not in Initialize, so its data must be fetched, and both purchases arrive while
        // that is under way.
        adapter.GetProductData([Box]);
        var first = adapter.Buy(Gems, "token");
        var second = adapter.Buy(Box, "other");
        buyer.Game.Run(1);
        Assert.True(first.Result.Success);
        Assert.Equal("Another purchase is in progress", second.Result.ErrorMessage);
        Assert.Equal("token", package.ApplicationUserName);

        adapter.UpdatePending([]);
        buyer.Game.Run(.2);
        Assert.Equal([Gems], pending);
    }

    [Fact]
    public void A_failure_of_the_services_is_told_once_and_the_store_starts_all_the_same()
    {
        using var buyer = new StoreBuyer();
        buyer.Game.ExpectErrors("no services");
        var gateway = new EngineIapGateway(new PackageWithoutServices(buyer.Store), Platform.ANDROID);
        var heard = new List<string>();
        gateway.OnInitializeFailed += heard.Add;
        gateway.OnInitializedSuccess += () => heard.Add("started");
        gateway.Initialize([Gems]);
        buyer.Game.Run(.2);
        gateway.Initialize([Box]);
        buyer.Game.Run(.2);

        // The second Initialize brings only another "started": the error is not repeated, and its
        // product is added to the first one.
        Assert.Equal(["Error while initializing engine gaming services", "started", "started"], heard);
        Assert.Equal([Gems, Box], gateway.AllProductsSKU);
    }

    [Fact]
    public void The_other_phone_has_receipts_of_its_own()
    {
        var body = new EngineIapReceiptParser(Platform.IOS).Parse("""{"Payload": "data", "TransactionId": "9"}""");
        Assert.True(JToken.DeepEquals(JObject.Parse("""{"receipt_data": "data", "transaction": "9"}"""), body));
    }

    [Fact]
    public void The_emulator_reads_prices_from_ids_and_sells_nothing()
    {
        using var buyer = new StoreBuyer();
        var emulator = new EditorGooglePaymentController(buyer.Provider);
        var provider = new AndroidPaymentProvider(buyer.Provider.CommonComponents, MockPaymentDialog.Fail, null, emulator);
        provider.Init(null);
        var question = provider.RequestSKU(["gold.5000", "gold.100", "gold100", "gold.1x", "gold.99999999999"]);
        buyer.Game.Run(1.2);
        // The number after the dot is the price, given in millionths: gold.100 becomes 100 *
        // 1,000,000. Ids without a dot, with a letter in the number or with a number beyond the
        // range of int are left out, and the cheaper one comes first.
        Assert.Equal([100_000_000, 5_000_000_000], question.Result.SKUs!.Select(info => info.priceAmountMicros));

        IPaymentResponse? outcome = null;
        provider.Buy(new() { ProductId = "gold.100", OnComplete = response => outcome = response }, default);
        buyer.Game.Run(1.5);
        Assert.Equal(PaymentResponseStatus.FAILED, outcome!.Status);
        Assert.Equal("Purchase not supported in Editor mode", outcome.Error!.Message);
    }

    sealed class PackageWithoutServices(PracticeStore store) : PracticePurchasing(store)
    {
        /// <summary>
        /// Throws at the call itself and returns no failed task, so the gateway must also catch
        /// what happens before it has anything to await.
        /// </summary>
        public override MarloTask StartServices(string environment) => throw new IOException("no services");
    }
}
