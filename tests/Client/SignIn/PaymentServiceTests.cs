using Engine;
using Halden.App;
using Halden.Data;
using Halden.Shops.Offers;
using Halden.SignIn.Payments;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Sdk;

namespace Tests;

/// <summary>The goods for real money, with the catalogue of the local server and a store of the test.</summary>
public sealed class PaymentServiceTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("payments");
    readonly SampleStore store = new();

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void The_store_says_what_goods_cost()
    {
        store.Goods.Add(new SampleStore.Good("gems.0.99", .89, "EUR"));
        store.Goods.Add(new SampleStore.Good("gems.2.99", 2.99, "EUR"));
        store.Goods.Add(new SampleStore.Good("boxes.1.99", 80.5, "EUR"));
        using var game = Enter();
        var payments = TheGame.GetClass<PaymentService>();
        Assert.Equal("0.89 €", payments.GetRealPrice("gems", "gems.0.99"));
        Assert.Equal("4.27€", payments.GetDiscountPrice("gems", "gems.2.99", 30));
        Assert.Equal("101€", payments.GetDiscountPrice("boxes", "boxes.1.99", 20));
        Assert.Equal("", payments.GetDiscountPrice("gems", "gems.2.99", 100));
        // The store has never heard of it.
        Assert.Equal("", payments.GetRealPrice("gems", "gems.6.99"));
        Assert.Null(payments.GetItem("gems", "gems.6.99"));
    }

    [Fact]
    public void A_silent_store_does_not_keep_the_player_out()
    {
        store.IsSilent = true;
        using var game = Enter();
        game.Run(10);
        Assert.Equal(2, TheGame.GetClass<IPlatformPaymentProvider>().Products.Count);
        game.See("MainView");
    }

    [Theory]
    [InlineData(PaymentResponseStatus.SUCCESS, "gems.0.99", true, 1)]
    [InlineData(PaymentResponseStatus.CANCELLED, "gems.0.99", false, 1)]
    [InlineData(PaymentResponseStatus.SUCCESS, "gems.0.98", false, 0)]
    public void An_offer_is_bought_for_the_payment_that_the_server_awaits(PaymentResponseStatus status, string productId, bool isBought, int purchases)
    {
        store.Goods.Add(new SampleStore.Good("gems.0.99", .89, "EUR"));
        store.Answer.Status = status;
        using var game = Enter();
        if (!isBought) game.ExpectErrors("Failed to purchase");
        Assert.Equal(isBought, game.Await(TheGame.GetClass<PaymentService>().PurchaseItem(Offer(productId), paymentId: 77)));
        Assert.Equal(purchases, store.Bought.Count);
        if (purchases == 0) return;
        Assert.Equal("gems.0.99", store.Bought[0].ProductId);
        Assert.True(JToken.DeepEquals(store.Bought[0].Payload, JToken.Parse("""
            {"localprice": 0.89, "localcurrency": "EUR", "product": "gems", "deferred_payment_id": 77, "stat_extra": {
                "product_id/dict": "gems.0.99", "price_tier/dict": 0.99, "offer_id/dict": "hard_handful", "offer_uid/ui64": 0, "adjust_id/s": "Unknown"}}
            """)));
    }

    HeadlessGame Enter()
    {
        var game = new HeadlessGame(player: new(Path.Combine(folder.FullName, "player")), server: Path.Combine(folder.FullName, "server"));
        game.ExpectErrors("Some items seems to be absent in your store");
        if (store.IsSilent) game.ExpectErrors("RequestSKU time out", "RequestSKU timed out");
        game.App.Scope.Get<Factory>().TestPaymentProvider = store;
        game.App.Begin();
        game.Run(store.IsSilent ? 11 : 1);
        game.Click("neutralButton");
        game.Run(1);
        game.Click("guestLogin");
        game.Run(5);
        return game;
    }

    static ShopBaseOfferModel Offer(string productId) => new("hard", new() { id = "hard_handful", product = "gems", productId = productId });
}
