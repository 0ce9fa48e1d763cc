/*
 * Drives Rewards through a small feature, Stall, that is handed to the server as a type. Ask turns
 * a command object into a message, passes it to the CommandRouter and returns the names of the
 * pushes, so that a test can compare their whole order at once. Sales are checked together with
 * the wallet, which starts at 200 coins and 30 gems. Gifts are stored first and come out at the
 * next sign-in or home command.
 */
using Halden.App.States;
using Halden.Common;
using Halden.Data;
using Halden.Net;
using Halden.Shops.Offers;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Tests;

/// <summary>What a client hears of purchases and gifts, and in which order.</summary>
public sealed class RewardsTests : IDisposable
{
    static readonly PlayerId player = 1001;
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("rewards");
    readonly List<QvMessage> heard = [];
    readonly LocalServer server;
    readonly Client client;

    [CommandData(BackEnum.Game, "xserver.stall_buy")]
    sealed class BuyCommand : IData
    {
        [DataName("price")] public string[] price = [];
    }

    /// <summary>A feature that the server knows by its markers alone. It sells five gems.</summary>
    sealed class Stall(Rewards rewards)
    {
        /// <summary>
        /// The stage, not the place in the class, decides the order: this push comes after that of
        /// Send, and at sign-in also after sync.end.
        /// </summary>
        [AtLogin(Stage.News), AtHome(Stage.News)]
        void Announce(Client client) => client.Send("xclient.stall_news", []);

        [AtLogin, AtHome]
        void Send(Client client) => client.Send("xclient.stall", []);

        /// <summary>
        /// Sell runs onPaid only when the price was paid: a refusal sends no stall push, and a sale
        /// sends it before apply_rewards.
        /// </summary>
        [Answers]
        void Buy(BuyCommand command, Client client) =>
            rewards.Sell(client, ItemText.ReadAll(command.price), [new(CurrencyTypeEnum.Hard, 5)], onPaid: () => Send(client));
    }

    public RewardsTests()
    {
        // An error that the server reports here fails the test. A refused purchase is not reported
        // this way, though the client hears "error".
        server = new(TimeProvider.System, folder.FullName, new Random(1), typeof(Stall)) { Failed = error => Assert.Fail($"{error}") };
        Balance.SetStartMoney(server);
        client = new(new(player), "Game", server.Get<DataParser>(), server.Get<Turns>(), sent => heard.AddRange(sent.messages), () => { });
        Ask(new StartGameCommand());
    }

    public void Dispose()
    {
        // The server works in the folder, so it is shut down before the folder is deleted.
        server.Dispose();
        folder.Delete(recursive: true);
    }

    /// <summary>The names of the pushes that answer a command.</summary>
    string[] Ask(IData command, uint transaction = 0)
    {
        // What earlier commands brought is dropped. The list is read right after Receive, so the
        // answers must come before it returns.
        heard.Clear();
        string name = ((CommandDataAttribute)Attribute.GetCustomAttribute(command.GetType(), typeof(CommandDataAttribute))!).Name;
        JObject args = server.Get<DataParser>().SerializeNested(command);
        server.Get<CommandRouter>().Receive(client, new() { cmd_id = name, args = args, transaction_id = transaction });
        return [.. heard.Select(message => message.cmd_id!["xclient.".Length..])];
    }

    /// <summary>Leaves out the pushes of other features.</summary>
    static string[] Known(string[] pushes) => [.. pushes.Where(push => push is "stall" or "stall_news" or "sync.end" or "apply_rewards")];

    long Count(CurrencyTypeEnum currency) => server.Get<WalletStore>().Count(player, currency);

    /// <summary>
    /// Each sale brings five gems, so 30 become 35, also for an empty price. Twice 150 is refused
    /// because the parts add up to 300, more than the 200 coins. When a later part is refused, as
    /// with the card or the negative amount, the part before it is not taken either.
    /// </summary>
    [Theory]
    [InlineData("soft 200", "stall apply_rewards transaction_commit", 0, 35)]
    [InlineData("", "stall apply_rewards transaction_commit", 200, 35)]
    [InlineData("soft 201", "error transaction_rollback", 200, 30)]
    [InlineData("soft 150,soft 150", "error transaction_rollback", 200, 30)]
    [InlineData("soft 10,archer 1", "error transaction_rollback", 200, 30)]
    [InlineData("hard 1,soft -5", "error transaction_rollback", 200, 30)]
    public void A_purchase_is_paid_in_full_or_leaves_nothing(string price, string pushes, long coins, long gems)
    {
        var command = new BuyCommand { price = price.Split(',', StringSplitOptions.RemoveEmptyEntries) };
        Assert.Equal(pushes.Split(' '), Ask(command, transaction: 1));
        Assert.Equal((coins, gems), (Count(CurrencyTypeEnum.Soft), Count(CurrencyTypeEnum.Hard)));
    }

    [Fact]
    public void Gifts_come_once_and_after_all_syncs()
    {
        var rewards = server.Get<Rewards>();
        rewards.GiveAtHome(player, new ItemData(CurrencyTypeEnum.Soft, 7), new ItemData(RewardTypeEnum.PlayerExp, 1));
        Assert.Equal(["stall", "sync.end", "stall_news", "apply_rewards"], Known(Ask(new StartGameCommand())));
        Assert.Equal(207, Count(CurrencyTypeEnum.Soft));

        // Stored by two calls, these arrive as two pushes, and together they leave the card open
        // at level 1 with one copy.
        rewards.GiveAtHome(player, new ItemData(RewardTypeEnum.CardUnlock, 1) { item = "rocket" });
        rewards.GiveAtHome(player, new ItemData(new CardId("rocket"), 1));
        Assert.Equal(["stall", "stall_news", "apply_rewards", "apply_rewards"], Known(Ask(new ForceSyncOffersCommand())));
        Assert.Equal(new("rocket", 1, 1, IsOpen: true), server.Get<CardStore>().Get(player, "rocket"));
        Assert.DoesNotContain("apply_rewards", Ask(new ForceSyncOffersCommand()));
    }

    [Fact]
    public void A_gift_that_an_older_version_stored_still_arrives()
    {
        // The row holds plain item text instead of JSON. 200 coins and 30 gems grow by the 100 and
        // 3 that it names.
        server.Get<Database>().Execute("insert into gifts (player, items) values (?1, 'soft 100,hard 3')", player.Value);
        Ask(new ForceSyncOffersCommand());
        Assert.Equal((300, 33), (Count(CurrencyTypeEnum.Soft), Count(CurrencyTypeEnum.Hard)));
    }
}
