using System.Globalization;
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Shops.Offers;
using Halden.SignIn;
using Halden.SignIn.Payments;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Backend;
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
        Assert.Equal("0.89€", payments.GetRealPrice("gems", "gems.0.99"));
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

    [Theory]
    [InlineData("own", "a.gems.0.99", "own.gems.0.99")]
    [InlineData("", "a.gems.0.99", "gems.0.99")]
    [InlineData(null, "b.gems.0.99 a.gems.0.99 a.gems.2.99", "a.gems.0.99")]
    [InlineData(null, "a.biggems.0.99", "gems.0.99")]
    public void The_stores_ids_begin_with_its_prefix_or_as_most_of_its_list_do(string? prefix, string listed, string sku)
    {
        store.Goods.Add(new SampleStore.Good("gems.0.99", .89, "EUR"));
        using var game = Enter();
        var service = new JObject { ["products_prefix"] = prefix, ["sku_list"] = new JArray(listed.Split(' ')) };
        JsonConvert.PopulateObject($"{service}", store, new() { ObjectCreationHandling = ObjectCreationHandling.Replace });
        var manager = TheGame.GetClass<KinlayConnect>().manager!;
        var provider = new MarloMobilePaymentProvider<MarloUser, MarloPaymentProduct<MarloPaymentItem>, MarloPaymentItem>(
            manager.ServerData, manager.Kinlay, manager.Http);
        Assert.Equal(sku, WhereNumbersHaveCommas(() => provider.GetSKU(new() { ProductID = "gems", Price = .99 })));
    }

    [Fact]
    public void Where_the_price_names_the_product_its_number_is_the_same_in_all_countries()
    {
        store.Goods.Add(new SampleStore.Good("gems.0.99", .89, "EUR"));
        using var game = Enter();
        var manager = TheGame.GetClass<KinlayConnect>().manager!;
        var provider = new MarloYandexPaymentProvider<MarloUser, MarloPaymentProduct<MarloPaymentItem>, MarloPaymentItem>(
            manager.ServerData, manager.Kinlay, manager.Http);
        WhereNumbersHaveCommas(() => provider.Buy(new() { Price = .99 }, [], default));
        Assert.Equal("RUB_0.99", store.Bought.Single().ProductId);
    }

    [Fact]
    public void A_buyer_who_gives_up_is_not_kept_waiting_and_then_starts_nothing()
    {
        store.Goods.Add(new SampleStore.Good("gems.0.99", .89, "EUR"));
        using var game = Enter();
        store.IsSilent = true;
        var payments = TheGame.GetClass<KinlayConnect>().manager!.Payment;
        var item = TheGame.GetClass<PaymentService>().GetItem("gems", "gems.0.99");
        using var patience = new CancellationTokenSource();
        async Task Buy() => await payments.Buy(item, [], patience.Token);
        var purchase = Buy();
        patience.Cancel();
        Assert.True(purchase.IsCanceled);
        Assert.True(Buy().IsCanceled);
        Assert.Single(store.Bought);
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

    static T WhereNumbersHaveCommas<T>(Func<T> act)
    {
        var before = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new("de-DE");
        try
        {
            return act();
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    static ShopBaseOfferModel Offer(string productId) => new("hard", new() { id = "hard_handful", product = "gems", productId = productId });
}
