/*
 * Puts a purchase through stores that are slow, repeat themselves or say nothing, and steps the
 * game's clock past the provider's time limits. Most tests pair a StoreBuyer with ScriptedBilling
 * and report each store event by hand; the last uses the practice store. Start must come first,
 * since it signs in and loads the prices. Results are read from what the buyer heard, the updates
 * that were sent and the consumes that were requested.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.MarloTasks;
using static Tests.StoreBuyer;

namespace Tests;

/// <summary>A purchase in a store that answers late, twice or never.</summary>
public sealed class SlowStoreTests
{
    readonly ScriptedBilling billing = new();

    [Fact]
    public void A_consume_that_is_never_answered_fails_after_ten_seconds_and_the_next_report_asks_again()
    {
        using var buyer = new StoreBuyer(billing: billing).Start();
        buyer.Game.ExpectErrors("Got timeout waiting for consume");
        buyer.Buy();
        billing.ReportPurchase(Gems);
        buyer.Game.Run(9);
        // After nine of the ten seconds the consume is still open, and this question has to wait
        // for it, although the billing would answer a query at once.
        var question = buyer.Provider.RequestSKU(["other.1"]);
        Assert.Equal(["pending"], buyer.Heard);
        Assert.Equal(MarloTaskStatus.Pending, question.Status);

        // Nine and two seconds make eleven, so the limit has passed. The timeout fails the
        // purchase and also releases the waiting question.
        buyer.Game.Run(2);
        Assert.Equal(["pending", "FAILED Got timeout waiting for consume of gems.0.99(order) to be finished"], buyer.Heard);
        Assert.True(question.Result.Success);

        // The same purchase is reported again, as its consume never finished, and the provider
        // asks for a second consume instead of ignoring it.
        billing.ReportPurchase(Gems);
        buyer.Game.Run(1);
        Assert.Equal([Gems, Gems], billing.AskedToConsume);
        billing.ReportConsume(Gems);
        buyer.Game.Run(1);
        // Skips the two entries already checked. The sale is heard only after the consume has
        // succeeded, and after the product is available again.
        Assert.Equal(["available", "sold 2.12 EUR"], buyer.Heard[2..]);
    }

    [Fact]
    public void Purchases_are_consumed_one_after_the_other_also_when_one_fails()
    {
        using var buyer = new StoreBuyer(billing: billing).Start();
        billing.ReportPurchase(Gems);
        billing.ReportPurchase(Box);
        buyer.Game.Run(1);
        // Box waits although it has been reported, because only one consume may be open at a time.
        Assert.Equal([Gems], billing.AskedToConsume);

        // A failure must also free the queue, or Box would never be consumed.
        billing.ReportFailedConsume();
        buyer.Game.Run(1);
        Assert.Equal([Gems, Box], billing.AskedToConsume);
        Assert.False(buyer.Provider.IsProductAvailableToPurchase(Box));

        billing.ReportConsume(Box);
        buyer.Game.Run(1);
        Assert.All([Gems, Box], product => Assert.True(buyer.Provider.IsProductAvailableToPurchase(product)));
    }

    [Theory]
    [InlineData(-1002, "CANCELLED No")]
    [InlineData(-1005, "CANCELLED No")]
    [InlineData(666, "FAILED No")]
    public void A_failure_without_a_product_belongs_to_the_last_purchase_or_is_dropped(int code, string outcome)
    {
        using var buyer = new StoreBuyer(billing: billing).Start();
        // No purchase is open yet, so this report is dropped. Of the two after Buy, the first ends
        // the purchase and the second finds nothing left to end.
        billing.ReportFailure(code);
        buyer.Buy();
        billing.ReportFailure(code);
        billing.ReportFailure(code);
        Assert.Equal(["pending", "available", outcome], buyer.Heard);
    }

    /// <summary>
    /// The two rows lie on either side of the limit of ten seconds, counted from Resume.
    /// </summary>
    [Theory]
    [InlineData(9, 0)]
    [InlineData(11, 1)]
    public void A_store_that_is_silent_for_ten_seconds_after_the_player_is_back_is_asked_for_open_purchases(int silence, int updates)
    {
        using var buyer = new StoreBuyer(billing: billing).Start();
        buyer.Buy();
        billing.Owned.Add(Gems);
        buyer.Resume();
        buyer.Game.Run(silence);
        // At nine seconds this failure ends the purchase before the store is asked, and three more
        // seconds bring no update. At eleven the inventory has already been queried and Gems found
        // in it.
        billing.ReportFailure(666);
        buyer.Game.Run(3);
        Assert.Equal(updates, buyer.Updates.Count);
    }

    [Fact]
    public void A_receipt_that_is_under_way_is_not_sent_again()
    {
        using var buyer = new StoreBuyer().Start();
        // A reply that parses as a number is sent as an HTTP status, so the first update fails and
        // its receipt stays under way.
        buyer.Replies.Enqueue("500");
        buyer.Buy();
        // Cloned, so that the new signature does not alter the recorded update. A different
        // signature must not make the receipt count as another one.
        var underWay = (JObject)buyer.Updates.Single().Body.DeepClone();
        underWay["purchase"]!["signature"] = "another";
        buyer.Provider.SetPreviousPaymentUpdatePayload(underWay);
        buyer.Game.Run(3);
        Assert.Single(buyer.Updates);

        // With the previous payload cleared, another authorization gets the purchase through: the
        // queue of replies is empty, so the update is accepted and no purchase stays open.
        buyer.Provider.SetPreviousPaymentUpdatePayload(null);
        buyer.Provider.KinlayAuthorizedWithSuccess();
        buyer.Game.Run(4);
        Assert.Empty(buyer.Store.OpenPurchases);
    }
}
