using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Flags;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Sync;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Services.Localization;
using Server.Frame;
using Server.Players;

namespace Tests;

public sealed class PlayerTests : IDisposable
{
    const long player = 1001;
    readonly string folder = Directory.CreateTempSubdirectory("server").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>A client with its data, connected, that has heard all that its player owns.</summary>
    HeadlessGame Enter(string? server = null)
    {
        var game = new HeadlessGame(server: server ?? folder);
        var scope = game.App.Scope;
        Await(game, scope.Get<StaticFileController>().LoadFrom("server", default));
        Await(game, Task.WhenAll(scope.Get<IEnumerable<IService>>().Select(service => service.LoadService(default))));

        game.Server!.Get<Sessions>().Open("key", new(player));
        var settings = new QvConnectionSettings("key", "");
        settings.Add(new() { host = "ws://memory", id = "game" }, isMainBack: true);
        scope.Get<QvServerFacade>().RegisterServerSettings(settings);
        var commands = scope.Get<QvCommandServer>();
        commands.AddBackName("Game-1");
        commands.FillBackNames(new() { backends = { ["Game"] = new() { id = "game" } } });
        Await(game, scope.Get<QvServerFacade>().ConnectToMain());
        Await(game, commands.SendCommandAndWait<OnSyncEndCommand>(new StartGameCommand(), default));
        return game;
    }

    static void Await(HeadlessGame game, Task task)
    {
        for (int frame = 0; frame < 100 && !task.IsCompleted; frame++) game.Run();
        Assert.True(task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    [Fact]
    public void A_new_player_finds_a_name_money_cards_and_a_deck()
    {
        using var game = Enter();
        var scope = game.App.Scope;
        var user = scope.Get<UserController>();
        Assert.Matches("^Player [0-9]{4}$", user.Nickname);
        Assert.Equal((1, 0, "paper"), (user.Level, user.Rating, user.LeagueId));
        Assert.Equal((200, 30), (scope.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft), scope.Get<WalletController>().GetMoney(CurrencyTypeEnum.Hard)));

        var cards = scope.Get<CardService>().GetCards().ToList();
        var deck = scope.Get<DeckService>().GetActiveDeck();
        Assert.True(deck.IsFull);
        Assert.Equal(deck.Cards.Order(), cards.Where(card => !scope.Get<UserCardsController>().IsCardLocked(card.Id)).Select(card => card.Id).Order());
        Assert.Equal(5, scope.Get<DeckService>().GetDecks().Count);
        Assert.All(cards, card => Assert.True(scope.Get<LocalizationService>().TryLocalize($"card_{card.Id}_name", out _)));
    }

    [Fact]
    public void What_was_saved_outlives_a_killed_server()
    {
        string left = Directory.CreateTempSubdirectory("server").FullName;
        long money;
        DeckModel deck;
        using (var game = Enter())
        {
            var scope = game.App.Scope;
            game.Server!.Get<Collection>().AddCopies(player, "archer", 100);
            scope.Get<UserCardsController>().AddCardExp(new("archer"), 100);
            money = scope.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);

            Assert.True(scope.Get<UserCardsController>().PurchaseCardLevelUp(new("archer")));
            deck = new(scope.Get<DeckService>().GetActiveDeck());
            deck.RemoveCard(scope.Get<CardService>().GetCardSync(new("archer"))!);
            scope.Get<DeckService>().UpdateDeck(deck);
            scope.Get<FlagsController>().SetFlag("met", true, "tutorial");
            scope.Get<UserController>().SetNickname("Nora");
            game.Run(.5);

            // What a server that dies right now leaves behind.
            foreach (string file in Directory.GetFiles(folder)) File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
        }
        using (var game = Enter(left))
        {
            var scope = game.App.Scope;
            Assert.Equal(2, scope.Get<UserCardsController>().GetCardLevel(new("archer")));
            Assert.True(scope.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft) < money);
            Assert.Equal(string.Join(" ", deck.Cards), string.Join(" ", scope.Get<DeckService>().GetActiveDeck().Cards));
            Assert.True(scope.Get<FlagsController>().HasTutorialFlag("met"));
            Assert.Equal("Nora", scope.Get<UserController>().Nickname);
        }
        Directory.Delete(left, recursive: true);
    }
}
