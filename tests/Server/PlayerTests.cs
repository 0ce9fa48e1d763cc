/*
 * Runs a headless game client together with its server and checks that profile, decks, cards and
 * flags agree on both sides, survive a restart and withstand commands that the server must refuse.
 * Enter signs the player in on a server that keeps its data in a temporary folder. The client
 * changes its own state at once and sends a command; game.Run lets time pass for the answers, and
 * AssertMirrorsServer then compares both sides. The last test does without the client and logs
 * guests in to a bare server.
 */
using Halden.Cards.Rewards;
using Halden.Combat.Arenas;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Flags;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Services.Localization;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Tests;

public sealed class PlayerTests : IDisposable
{
    const long player = 1001;
    /// <summary>
    /// xUnit makes a new instance for each test case, so no two cases share a folder. A game
    /// declared with using is disposed at the end of its test, before Dispose deletes the folder
    /// under it.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("server").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Another folder lets a second game start from files that were copied out of the first.
    /// </summary>
    HeadlessGame Enter(string? server = null) => SignedIn.Enter(server ?? folder, player);

    [Fact]
    public void A_new_player_finds_a_name_money_cards_and_a_deck()
    {
        using var game = Enter();
        var scope = game.App.Scope;
        var user = scope.Get<UserController>();
        Assert.Matches("^Player [0-9]{4}$", user.Nickname);
        Assert.Equal((1, 0, "paper"), (user.Level, user.Rating, user.LeagueId));
        var wallet = scope.Get<WalletController>();
        Assert.Equal((200, 30), (wallet.GetMoney(CurrencyTypeEnum.Soft), wallet.GetMoney(CurrencyTypeEnum.Hard)));

        var cards = scope.Get<CardService>().GetCards().ToList();
        var deck = scope.Get<DeckService>().GetActiveDeck();
        Assert.True(deck.IsFull);
        var unlocked = cards.Where(card => !scope.Get<UserCardsController>().IsCardLocked(card.Id));
        // Both sides are sorted, as the order doesn't matter here: the unlocked cards must be
        // exactly those of the deck, none missing and none to spare.
        Assert.Equal(deck.Cards.Order(), unlocked.Select(card => card.Id).Order());
        Assert.Equal(5, scope.Get<DeckService>().GetDecks().Count);
        Assert.Equal([true, false], new[] { "brook", "orchard" }.Select(arena => scope.Get<ArenaService>().GetArena(arena)!.IsAllowed));
        Assert.All(cards, card => Assert.True(scope.Get<LocalizationService>().TryLocalize($"card_{card.Id}_name", out _)));
    }

    [Fact]
    public void What_was_saved_outlives_a_killed_server()
    {
        // The copy needs a folder of its own, since the first server goes on using its files until
        // the game is disposed.
        string left = Directory.CreateTempSubdirectory("server").FullName;
        long money;
        DeckModel deck;
        using (var game = Enter())
        {
            var scope = game.App.Scope;
            // Client and server count a card's copies separately, so both get the same 100. With
            // the client's alone the server would refuse the upgrade, as the test of vain changes
            // shows.
            game.Server!.Get<CardStore>().AddCopies(player, "archer", 100);
            scope.Get<UserCardsController>().AddCardExp(new("archer"), 100);
            money = scope.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);

            Assert.True(scope.Get<UserCardsController>().PurchaseCardLevelUp(new("archer")));
            deck = new(scope.Get<DeckService>().GetActiveDeck());
            deck.RemoveCard(scope.Get<CardService>().GetCardSync(new("archer"))!);
            scope.Get<DeckService>().UpdateDeck(deck);
            scope.Get<FlagsController>().SetFlag("met", true, "tutorial");
            scope.Get<UserController>().SetNickname("Nora");
            // The calls above change the client at once; their commands need this time to reach
            // the server and be stored before the files are copied.
            game.Run(.5);
            // The upgrade's experience is counted when it is shown, and no window is there to show it.
            Assert.Equal(["experience: client 0, server 4"], game.DifferencesFromServer(player));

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
            game.AssertMirrorsServer(player);
        }
        // Dispose knows just the test's own folder. This one can go now that the second game has
        // closed it.
        Directory.Delete(left, recursive: true);
    }

    [Fact]
    public void At_the_end_of_a_match_the_profile_is_not_sent_before_its_rewards_are_shown()
    {
        using var game = Enter();
        var (user, commands) = (game.App.Scope.Get<UserController>(), game.App.Scope.Get<QvCommandServer>());
        // The experience is added on the client alone and serves as a marker: the server still has
        // 0, so a profile from it would overwrite the 10.
        user.AddPlayerExp(10);
        // The command succeeds and yet the 10 stays, so no profile came with the answer. The
        // second request below does bring one, which sets the experience to 0.
        Assert.True(game.Await(commands.SendCommandWithTransaction(new ForceSyncUserCommand(), default)));
        Assert.Equal(10, user.GetUserTotalExp());
        commands.SendCommandAndForget(new ForceSyncUserCommand());
        game.Run(.2);
        Assert.Equal(0, user.GetUserTotalExp());
    }

    [Fact]
    public void What_a_client_makes_up_is_refused()
    {
        using var game = Enter();
        game.ExpectErrors("Error message received");
        var commands = game.App.Scope.Get<QvCommandServer>();
        string[] deck = [.. game.App.Scope.Get<DeckService>().GetActiveDeck().Cards.Select(card => card.Value!)];
        // Just the first place changes, so the deck keeps its length and the foreign card is the
        // one thing wrong with it.
        string[] stolen = ["rocket", .. deck[1..]];
        // The second card also takes the first place: a, b, c becomes b, b, c. The length is right
        // again, and the fault is the repetition.
        string[] twice = [deck[1], .. deck[1..]];
        IData[] lies =
        [
            new SaveDeckCommand { ident = "0", name = "", cardIds = stolen },
            new SaveDeckCommand { ident = "0", name = "", cardIds = twice },
            new SaveDeckCommand { ident = "9", name = "", cardIds = deck },
            new SaveDeckCommand { ident = "0", name = "", cardIds = ["archer"] },
            new SaveUserCommand { name = " " },
            new SaveUserCommand { name = "\u200B" },
            new SaveUserCommand(),
            new ChangeBiomeCommand { biomeId = "biome_winter" },
            new SaveFlagCommand { ident = new('x', 101) },
            new CardLevelUpCommand { cardId = new("unicorn") },
        ];
        // False means that the command was not committed. Comparing both sides afterwards shows
        // that the ten refusals left no trace on either.
        Assert.All(lies, lie => Assert.False(game.Await(commands.SendCommandWithTransaction(lie, default))));
        game.AssertMirrorsServer(player);
    }

    [Fact]
    public void What_a_client_has_changed_in_vain_is_taken_back()
    {
        using var game = Enter();
        game.ExpectErrors("A deck holds each card once", "can't be upgraded");
        var decks = game.Get<DeckService>();
        // The client takes the deck without asking. The server refuses it, and within the time
        // below the client must have its former deck back.
        decks.UpdateDeck(new("0", "", [new("rocket"), .. decks.GetActiveDeck().Cards[1..]]));
        game.Run(.2);
        game.AssertMirrorsServer(player);

        var cards = game.Get<UserCardsController>();
        // Here the server gets no copies, so the purchase succeeds on the client, is refused by
        // the server and must be undone.
        cards.AddCardExp(new("archer"), 100);
        Assert.True(cards.PurchaseCardLevelUp(new("archer")));
        game.Run(.2);
        game.AssertMirrorsServer(player);
    }

    [Fact]
    public void An_empty_place_of_a_deck_is_saved_as_null()
    {
        using var game = Enter();
        var said = new List<string>();
        // White space is taken out, so the search below finds the JSON however it is indented.
        void Hear(string line, string stackTrace, ConsoleLineKind kind) => said.Add(string.Concat(line.Where(letter => !char.IsWhiteSpace(letter))));
        var decks = game.Get<DeckService>();
        EngineConsole.Received += Hear;
        decks.UpdateDeck(new("0", "", [new(""), .. decks.GetActiveDeck().Cards[1..]]));
        game.Run(.2);
        // The event is static and outlives the test; a handler left on it would go on collecting
        // the lines of later games.
        EngineConsole.Received -= Hear;
        Assert.Contains("\"cards\":[null,", said.First(line => line.Contains("save_deck")));
    }

    [Theory]
    [InlineData(1002, 1002, 1003)]
    [InlineData(77, 1002, 1002, 78, 1003)]
    public void Each_request_for_a_profile_gets_its_own_answer(params int[] ids)
    {
        using var game = Enter();
        // The two ids that get a profile are greater than the player's own 1001, while 77 and 78
        // stay unknown. This is why id > player below tells which answers must not be null.
        game.Server!.Get<Newcomers>().Equip(1002);
        game.Server.Get<Newcomers>().Equip(1003);
        // Select is lazy: the requests go out when WhenAll enumerates them, all before the first
        // answer is awaited. Answers to equal ids and to unknown ones must therefore find their
        // own request.
        var asked = ids.Select(id => game.Get<UserController>().GetUserInfo(new PlayerId(id), default));
        Assert.Equal(ids.Select(id => id > player), game.Await(Task.WhenAll(asked)).Select(profile => profile != null));
    }

    [Fact]
    public void A_profile_without_a_last_deck_is_taken()
    {
        using var game = Enter();
        // The null must become an empty deck, and \"archer|2\" a card of level 2. The rating of 7
        // shows that the message was applied as a whole and not dropped at the null.
        var profile = JObject.Parse("""
            {"data": {"nickname": "Ann", "last_deck": null, "last_deck_pvp": {"deck": ["archer|2"]}, "rating": 7}}
            """);
        var client = game.Server!.Get<Clients>().Find(player)!;
        game.Server.Get<Turns>().Run(() => client.Send(new QvMessage { cmd_id = "xclient.sync.profile", args = profile }));
        game.Run(.2);
        var user = game.Get<UserController>();
        Assert.Equal((7, 0, 2), (user.Rating, user.LastDeck.Length, user.LastDeckPvP.Single().Level));
    }

    /// <summary>An update has changed the levels since the player reached his.</summary>
    /// <param name="level">On which he was.</param>
    /// <param name="reached">To which his experience is enough now.</param>
    [Theory]
    [InlineData(15, 11, 15)]
    [InlineData(9, 11, 11)]
    [InlineData(99, 11, 99)]
    public void A_player_keeps_his_level_when_levels_become_dearer_or_end_and_rises_when_they_become_cheaper(int level, int reached, int kept)
    {
        using var server = new ServerAlone("2026-01-01T12:00Z");
        server.LogIn(player);
        var levels = new PlayerLevels(server.Get<GameContent>().Record<PlayerLevelData>("player_level"));
        var record = server.Get<PlayerStore>().Get(player);
        (record.Level, record.Exp) = (level, levels.GetTotal(reached));
        server.Get<PlayerStore>().Save(record);

        var guest = server.LogIn(player);
        var profile = guest.HeardOf<OnSyncUserCommand>().Single().data;
        // The client is told the full experience of the level he keeps. On level 15 with
        // experience for 11 it hears the total of 15, while the store keeps the lower number.
        Assert.Equal((kept, levels.GetTotal(kept)), (profile.level, profile.exp));
        // One reward for each level gained: from 9 to 11 there are two, and none where the level
        // stays.
        Assert.Equal(kept - level, guest.HeardOf<OnApplyRewardCommand>().Length);
        Assert.Equal(record.Exp, server.Get<PlayerStore>().Get(player).Exp); // The levels may change back.

        // What he earns must count from the experience he was shown, not from the lower stored
        // one; otherwise a player on a kept level would gain nothing visible until he had caught
        // up.
        int earned = server.Get<Rewards>().Grant(player, new ItemData(RewardTypeEnum.PlayerExp, 5)).Sum(item => item.count);
        Assert.Equal(profile.exp + earned, server.Get<Rewards>().ExpOf(server.Get<PlayerStore>().Get(player)));
    }
}
