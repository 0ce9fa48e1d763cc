/*
 * Drives purchases of one gem offer through the game, the practice store and the game server, with
 * failures put in between, and compares the wallet with the expected number of handfuls. A test
 * starts with EnterMenu, opens the store's window with Buy, answers it by a click, and usually
 * ends in AssertHandfuls, which also checks that nothing is left open. Trouble on the link
 * replaces answers, while Post speaks to the server directly. The helpers work on the game field,
 * so it must point to the running game before they are called.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Match;
using Halden.Net;
using Halden.Shops.Offers;
using Halden.SignIn;
using Halden.Ui;
using Halden.Ui.Hint;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Payments.Legacy;
using Quillfen.Kinlay.Payments.Practice;
using Quillfen.Network.Http;
using Server.Accounts;
using Server.Host;
using Server.Payments;
using Server.Players;

namespace Tests;

/// <summary>
/// Both classes inherit the same tests. The flag reaches the game through the settings that
/// EnterMenu writes, and the first test checks that the matching payment provider was really
/// chosen.
/// </summary>
public sealed class PackageMoneyTests() : MoneyTests(useOldPayment: false);
public sealed class LegacyMoneyTests() : MoneyTests(useOldPayment: true);

/// <summary>Gems for money, from the command to the wallet: whatever happens on the way, they come exactly once.</summary>
public abstract class MoneyTests(bool useOldPayment) : IDisposable
{
    const int gemsAtStart = 30;
    static readonly int handful = Balance.Offer("hard_handful", "hard");
    /// <summary>
    /// The test framework creates an instance for each test case, so each gets its own folder. It
    /// holds the state that has to survive when a test starts a second game on it.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("money");
    HeadlessGame game = null!;

    PlayerId Player => Get<UserController>().UserId;
    /// <summary>
    /// Evaluated anew at each use. The request that Trouble is judging is already counted: with a
    /// limit of 2, the first and second updates fail and the third passes.
    /// </summary>
    IEnumerable<HttpRequest> Updates => game.Link.Calls.Where(IsUpdate);

    public void Dispose()
    {
        folder.Delete(recursive: true);
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void A_purchase_stays_open_until_it_is_paid_and_a_repeated_receipt_gives_no_more()
    {
        using var running = EnterMenu();
        Assert.Equal(useOldPayment, Get<KinlayConnect>().manager!.Kinlay.Payment is AndroidPaymentProvider);
        var purchase = Buy();
        Assert.False(purchase.IsCompleted);
        game.Click("payButton");
        Assert.True(game.Await(purchase));
        // Sends the same update to the server once more. It answers 1 again, which tells the store
        // that the receipt is accepted, but the wallet must still hold a single handful.
        Assert.Equal(1, (int)JArray.Parse(game.Server!.Answer(Updates.Single()).Body!.AsText())[0]["result"]!);
        AssertHandfuls(1);
    }

    [Fact]
    public void A_cancelled_purchase_is_rolled_back_by_the_next()
    {
        using var running = EnterMenu();
        var cancelled = Buy();
        Get<Keyboard>().Edit(EditCommand.Escape);
        Assert.Null(AwaitHint());
        AssertHandfuls(0);
        Assert.False(cancelled.IsCompleted);

        // The cancelled command stays pending until another purchase begins. Awaiting it before
        // this line would wait for a result that nothing has triggered yet.
        var next = Buy();
        Assert.False(game.Await(cancelled));
        game.Click("payButton");
        Assert.True(game.Await(next));
        AssertHandfuls(1);
    }

    [Fact]
    public void What_is_paid_later_cannot_be_bought_meanwhile_and_comes_although_nothing_waits_for_it()
    {
        using var running = EnterMenu();
        var deferred = Buy();
        game.Click("laterButton");
        Assert.Equal("Your purchase is on its way", AwaitHint());
        // The same offer is tried again while the first payment is pending. This opens a message
        // instead of a second payment, and the deferred command is rolled back, so the gems that
        // follow have no command waiting for them.
        _ = Buy();
        game.Click("okButton");
        Assert.False(game.Await(deferred));
        game.Run(10);
        Assert.Empty(Updates);
        game.Run(4);
        AssertHandfuls(1);
    }

    [Fact]
    public void What_is_paid_during_a_match_waits_at_home()
    {
        using var running = EnterMenu();
        var deferred = Buy();
        game.Click("laterButton");
        game.Run(1);
        game.Click("hamburgerButton");
        game.Click("practiceButton");
        // The deferred payment lands within this stretch of the match. The command is committed,
        // but its reward must stay out of the pool until the player has left the match.
        game.Run(16);
        Assert.True(game.Await(deferred));
        Assert.Empty(Get<RewardsController>().GetPoolRewards());
        TheGame.GetClass<GameController>().ForceEndGame();
        game.Run(20);
        game.Click("leaveGameButton");
        AssertHandfuls(1);
    }

    [Fact]
    public void An_update_that_fails_twice_is_sent_a_third_time()
    {
        using var running = EnterMenu();
        game.Link.Trouble = request => IsUpdate(request) && Updates.Count() <= 2 ? new(request, 500) : null;
        var purchase = Buy();
        game.Click("payButton");
        Assert.Equal("Your purchase is on its way", AwaitHint());
        game.Run(9);
        Assert.Equal(3, Updates.Count());
        Assert.True(game.Await(purchase));
        AssertHandfuls(1);
    }

    [Fact]
    public void After_a_sleep_of_the_machine_the_retries_of_an_open_purchase_are_quick_again()
    {
        using var running = EnterMenu();
        // Four updates fail, so only the fifth can succeed. The wake-up comes while the game is
        // pausing between the third and the fourth, and the short pause after the fourth shows
        // that the retry delay has started over.
        game.Link.Trouble = request => IsUpdate(request) && Updates.Count() <= 4 ? new(request, 500) : null;
        var purchase = Buy();
        game.Click("payButton");
        game.RunUntil(() => Updates.Count() == 3);
        game.Run(1);
        game.App.System.WakeUp(TimeSpan.FromSeconds(4));
        game.RunUntil(() => Updates.Count() == 4);

        game.Run(4); // Without the sleep, this pause would last 15 seconds.
        Assert.True(purchase.IsCompleted);
        AssertHandfuls(1);
    }

    /// <param name="reachesServer">The server has granted the goods, but its answer is lost.</param>
    [Theory]
    [InlineData("payButton", false)]
    [InlineData("payButton", true)]
    [InlineData("laterButton", false)]
    public void When_game_and_server_end_before_the_store_is_told_the_next_start_finishes_the_purchase(string answer, bool reachesServer)
    {
        // The block ends the game and its server before the second start opens the same folder.
        // The trouble was set on the first game, so the second one can deliver its update.
        using (EnterMenu())
        {
            game.Link.Trouble = request =>
            {
                // The server really handles the request here and only its answer is dropped. The
                // next start then sends a receipt that has already been granted, and it still must
                // count once.
                if (IsUpdate(request) && reachesServer) game.Server!.Answer(request);
                return IsUpdate(request) ? new(request, 0) : null;
            };
            _ = Buy();
            game.Click(answer);
            game.Run(1);
            Assert.Single(Get<PracticeStore>().OpenPurchases);
        }
        using var again = SignedIn.Start(folder);
        // AssertHandfuls and Get read this field; without the assignment they would ask the game
        // that has ended.
        game = again;
        game.Run(30);
        AssertHandfuls(1);
    }

    [Fact]
    public void The_store_outlives_a_server_that_is_gone_and_a_restart_of_the_game()
    {
        using var running = EnterMenu();
        _ = Buy();
        game.ExpectErrors("Nobody is there", "Connect to kinlay failed");
        game.IsOffline = true;
        // The game restarts offline while the store's window is open. The window must survive
        // that, because the payment is made before the connection returns.
        Get<GlobalStateController>().Restart();
        game.Run(1);
        game.Click("payButton");
        game.Run(1);
        game.IsOffline = false;
        game.Run(15);
        AssertHandfuls(1);
    }

    [Theory]
    [InlineData("purchaseTime", "purchaseTimE")]
    [InlineData("practice-", "practice-0")]
    public void A_changed_receipt_gives_nothing(string original, string changed)
    {
        using var running = EnterMenu();
        game.ExpectErrors("is not equal with transactionid received from server");
        // The changed body goes to the real server, so the refusal is its own answer and not an
        // invented one. One case alters a field name in the receipt, the other the text
        // "practice-".
        game.Link.Trouble = request => IsUpdate(request) ? Post(request.Uri, request.Body!.AsText().Replace(original, changed)) : null;
        var purchase = Buy();
        game.Click("payButton");
        Assert.Equal("The payment has not gone through", AwaitHint());
        AssertHandfuls(0);
        // The refusal removes the purchase from the store's open ones, as AssertHandfuls has just
        // checked, yet the command is still neither committed nor rolled back.
        Assert.False(purchase.IsCompleted);
    }

    [Fact]
    public void A_payment_that_cannot_be_created_is_told_to_the_player_and_can_be_tried_again()
    {
        using var running = EnterMenu();
        game.Link.Trouble = request => request.Uri.AbsolutePath == "/api/payment/create" ? new(request, 500) : null;
        _ = Buy();
        Assert.Equal("The payment has not gone through", AwaitHint());
        AssertHandfuls(0);
        // The trouble must end before the second attempt, which has to create a payment of its
        // own.
        game.Link.Trouble = null;
        _ = Buy();
        game.Click("payButton");
        AssertHandfuls(1);
    }

    [Fact]
    public void A_server_that_cannot_save_the_goods_has_not_taken_the_receipt()
    {
        using var running = EnterMenu();
        // A named function, so that the same handler can be removed again below. While it is
        // attached, completing a payment throws and the wallet must stay unchanged; once it is
        // gone, a retry during the wait in AssertHandfuls brings the gems.
        void Break(PlayerId player, string offerId) => throw new Refusal("The disk is full");
        game.Server!.Get<Purchases>().Paid += Break;
        _ = Buy();
        game.Click("payButton");
        game.Run(1);
        Assert.Equal(gemsAtStart, game.Server.Get<WalletStore>().Count(Player, CurrencyTypeEnum.Hard));
        game.Server.Get<Purchases>().Paid -= Break;
        AssertHandfuls(1);
    }

    [Fact]
    public void What_the_store_cannot_write_down_is_not_bought()
    {
        using var running = EnterMenu();
        _ = Buy();
        // A directory that bears the name of the store's file makes writing that file fail. It is
        // created after the window has opened, so the failure hits the payment itself.
        Directory.CreateDirectory(Get<PlayerFolder>().PathOf(PracticeStore.FileName));
        game.Click("payButton");
        Assert.Null(AwaitHint());
        game.Click("okButton");
        AssertHandfuls(0);
        Assert.Empty(Updates);
    }

    [Fact]
    public void The_server_takes_a_payment_only_for_its_own_player_and_product()
    {
        using var running = EnterMenu();
        _ = Buy();
        var create = game.Link.Calls.Single(request => request.Uri.AbsolutePath == "/api/payment/create");
        string body = create.Body!.AsText();
        // A payment for the same product that belongs to another player. Putting its number into
        // this player's request must be refused.
        int foreign = game.Server!.Get<PaymentStore>().Add(2002, new("hard_handful", "gems", "gems.0.99", []));
        // The unchanged body is accepted, which proves that the refusals below come from the one
        // thing each of them changes: the session, the product or the payment number.
        Assert.Equal(200, Post(create.Uri, body).Status);
        Assert.Equal(400, Post(new(create.Uri, "?sid=stolen"), body).Status);
        Assert.Equal(400, Post(create.Uri, body.Replace("gems.0.99", "gems.6.99")).Status);
        Assert.Equal(400, Post(create.Uri, body.Replace("\"deferred_payment_id\":1", $"\"deferred_payment_id\":{foreign}")).Status);

        var update = new Uri(create.Uri, "/payment/update/1");
        // This receipt is signed correctly and names payment 1, but its product is not the one
        // that payment was created for, so the signature alone is not enough.
        string otherProduct = new PracticeReceipt("order", "boxes.1.99", Payload: "1", PaidAt: 0).ToJson();
        var receipt = new JObject { ["originalJson"] = otherProduct, ["signature"] = PracticeReceipt.Sign(otherProduct) };
        Assert.Contains("No such payment", Post(update, $$"""{"purchase": {{receipt}}}""").Body!.AsText());
        Assert.Equal(400, Post(update, $$"""{"fake": "1", "sid": "test_sid:{{create.Uri.Query["?sid=".Length..]}}"}""").Status);
        game.Click("cancelButton");
        AssertHandfuls(0);
    }

    [Fact]
    public void The_server_answers_nonsense_without_goods_and_takes_one_receipt_for_one_payment()
    {
        using var running = EnterMenu();
        _ = Buy();
        game.Click("cancelButton");
        var create = game.Link.Calls.Single(request => request.Uri.AbsolutePath == "/api/payment/create");
        var update = new Uri(create.Uri, "/payment/update/1");
        string[] bodies =
        [
            "", "[]", "null", "{}", """{"purchase": 1}""", """{"purchase": [1], "payload": [1]}""", """{"fake": null}""",
            """{"purchase": {"originalJson": {}}}""", """{"purchase": {"originalJson": "[1]"}}""",
            """{"purchase": {"originalJson": "{\"purchaseTime\": 1e99}"}}""", """{"payload": {"deferred_payment_id": 99999999999999999999}}""",
        ];
        // Each body goes to both addresses. Besides wrong types there are numbers that overflow:
        // 1e99 and the twenty-digit id both exceed a 64-bit integer.
        Assert.All(bodies, body => Assert.Equal((400, 400), (Post(create.Uri, body).Status, Post(update, body).Status)));
        // These receipts are properly signed, so only the payload can make them fail. Payment 2
        // does not exist yet, and 99999999999 is beyond a 32-bit integer.
        string?[] payloads = [null, "", "-1", "2", "1.5", "99999999999", "[1]", "{", """{"request_id": {}}"""];
        Assert.All(payloads, payload => Assert.Equal(0, Judge("order", payload)));
        AssertHandfuls(0);

        // The first order pays payment 1, a second order for the same payment gets 0, and the
        // first order repeated is confirmed again without more goods.
        Assert.Equal([1, 0, 1], [Judge("first", "1"), Judge("second", "1"), Judge("first", "1")]);
        Assert.Equal(400, Post(create.Uri, create.Body!.AsText()).Status);
        _ = Buy();
        game.Click("cancelButton");
        // Payment 2 exists by now, created by the purchase above, but the order "first" has been
        // used for payment 1 and can't pay for another.
        Assert.Equal(0, Judge("first", "2"));
        AssertHandfuls(1);

        int Judge(string orderId, string? payload)
        {
            string json = new PracticeReceipt(orderId, "gems.0.99", payload, PaidAt: 0).ToJson();
            var receipt = new JObject { ["originalJson"] = json, ["signature"] = PracticeReceipt.Sign(json) };
            return (int)JArray.Parse(Post(update, $$"""{"purchase": {{receipt}}}""").Body!.AsText())[0]["result"]!;
        }
    }

    [Fact]
    public void A_payment_follows_its_player_into_the_game_that_he_keeps()
    {
        using var running = EnterMenu();
        PlayerId givenUp = 2002;
        // The payment is stored for the player who is given up, and his account is moved before it
        // is completed. The goods must therefore go to the player he has become.
        int id = game.Server!.Get<PaymentStore>().Add(givenUp, new("hard_handful", "gems", "gems.0.99", [new(CurrencyTypeEnum.Hard, handful)]));
        game.Server.Get<AccountStore>().Move(givenUp, Player);
        game.Server.Get<Turns>().Run(() => game.Server.Get<Purchases>().Complete(game.Server.Get<PaymentStore>().Find(id)!, "order"));
        AssertHandfuls(1);
    }

    [Theory]
    [InlineData("SuccessResponse", 1)]
    [InlineData("SuccessDeferredPurchase", 1)]
    [InlineData("FailDeferredPurchase", 0)]
    public void A_developer_chooses_the_outcome_above_the_busy_sign(string choice, int handfuls)
    {
        using var running = EnterMenu(isDeveloper: true);
        _ = Buy();
        game.See("Throbber");
        game.Click($"MockPaymentDialog/{choice}");
        // Long enough for the deferred outcomes too, which are decided some time after the click.
        game.Run(16);
        AssertHandfuls(handfuls);
    }

    T Get<T>() where T : class => game.App.Scope.Get<T>();

    static bool IsUpdate(HttpRequest request) => request.Uri.AbsolutePath.StartsWith("/payment/update/");

    /// <summary>
    /// Hands the request to the server itself, without passing the game's link and its Trouble.
    /// </summary>
    HttpResponse Post(Uri address, string body) => game.Server!.Answer(new(HttpMethod.Post, address, HttpBody.Text(body)));

    HeadlessGame EnterMenu(bool isDeveloper = false)
    {
        var settings = new JObject { ["useOldPayment"] = useOldPayment };
        // The settings must be on the disk before the game starts, because the payment provider is
        // chosen from them.
        new PlayerFolder(Path.Combine(folder.FullName, "player")).WriteText("settings.json", settings.ToString());
        game = SignedIn.EnterMenu(folder, isDeveloper: isDeveloper);
        game.ExpectErrors("Failed to purchase", "BuyProduct:: Buy failed with error");
        return game;
    }

    /// <summary>Up to the store's window. The result is the game server's commit.</summary>
    Task<bool> Buy()
    {
        var purchase = Get<QvCommandServer>().SendCommandWithTransaction(new PurchaseOfferCommand("hard_handful", "hard"), default);
        // Gives the store's window time to open. The task is returned unawaited, as it can't
        // finish before the window is answered.
        game.Run(1);
        return purchase;
    }

    /// <summary>Null when none comes.</summary>
    string? AwaitHint()
    {
        game.Run(1);
        // More than one hint at a time makes SingleOrDefault throw, so a doubled message fails the
        // test as well.
        return game.Root.GetBelow<HintView>().SingleOrDefault()?.Object.GetBelow<Text>().Single().Value;
    }

    /// <summary>Takes what is shown; after that nothing is left open, and both sides count the same.</summary>
    void AssertHandfuls(int count)
    {
        // Lets outstanding retries and rewards arrive first. Each tap then takes one shown reward,
        // and five are the limit.
        game.Run(5);
        for (int tap = 0; tap < 5 && Get<RewardsPresenter>().IsShown; tap++)
        {
            Get<Keyboard>().Edit(EditCommand.Enter);
            game.Run(2);
        }
        // With one handful the server must hold 30 gems plus the amount in the offer. The next
        // check compares the game's own state with the server's.
        Assert.Equal(gemsAtStart + count * handful, game.Server!.Get<WalletStore>().Count(Player, CurrencyTypeEnum.Hard));
        game.AssertMirrorsServer();
        Assert.Empty(Get<PracticeStore>().OpenPurchases);
        Assert.Null(Get<PlatformWindows>().Top);
        Assert.DoesNotContain(game.Root.Children, child => child is { Name: "Throbber", Active: true });
    }
}
