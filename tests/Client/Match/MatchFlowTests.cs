/*
 * Plays the player's whole way from the home tab through a search, a match and its results and
 * back, and breaks it at awkward moments. A headless client and the local server share one clock
 * that moves only while the game is run, so the waits are game seconds and the order of steps
 * decides what each end already knows. Most tests enter the menu, act through buttons or directly
 * on the server's objects, run the clock, and then compare client and server. The three state
 * checks near the top say where the player is. A search with no second player ends in a match
 * against a bot, so only some tests bring their own opponent.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Cards.Rewards;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Sync;
using Halden.Data.Wallet;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Match.FindMatch;
using Halden.Match.Results;
using Halden.Net;
using Halden.Scenarios;
using Halden.Ui.Load;
using Halden.Ui.Main;
using Halden.Ui.Oops;
using Server.Combat;
using Server.Content;
using Server.Host;
using Server.Matches;
using Server.Players;
using Side = Server.Combat.Side;

namespace Tests;

/// <summary>From "Battle" into a match and back, with the local server on the same clock.</summary>
public sealed class MatchFlowTests : IDisposable
{
    /// <summary>
    /// The second player's id, used both for the one who really joins and for an opponent that a
    /// made-up message names.
    /// </summary>
    const long opponent = 1002;
    /// <summary>
    /// The test class is built anew for each test case, so no two cases share this folder. Within
    /// one case it outlives the game, which lets a second start find what the first one left.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("match");

    /// <summary>
    /// Runs after the test method has ended, when the game declared there with using has already
    /// been disposed.
    /// </summary>
    public void Dispose() => folder.Delete(recursive: true);

    HeadlessGame Start() => SignedIn.Start(folder);

    /// <summary>
    /// Checks the menu before handing the game over, so a failed sign-in shows up here and not as a
    /// puzzling failure later in the test.
    /// </summary>
    HeadlessGame EnterMenu()
    {
        var game = SignedIn.EnterMenu(folder);
        Assert.True(IsInMenu());
        return game;
    }

    /// <summary>
    /// The home tab alone is not enough: the main connection must stand and no fatal window may be
    /// open. A running search still counts as being in the menu.
    /// </summary>
    static bool IsInMenu() =>
        TheGame.GetClass<MainPresenter>().IsTab(MainScrollTabEnum.Home)
        && TheGame.GetClass<QvServerFacade>().IsMainConnected
        && !IsBroken;
    /// <summary>
    /// The fatal window can open while a game is still valid, and the player is then not counted as
    /// in the match.
    /// </summary>
    static bool IsInMatch => TheGame.GetClass<GameService>().IsValidGame && !IsBroken;
    static bool IsBroken => TheGame.GetClass<OopsPresenter>().IsShown;

    /// <summary>Both players press "Battle" and stand on the field.</summary>
    static MatchPlayer Meet(HeadlessGame game)
    {
        // The order matters: the player searches first and gets half a second to reach the server,
        // so that the other's search finds him waiting and the two are paired before a bot steps
        // in.
        var other = new MatchPlayer(game.Join(opponent), opponent, game.Run);
        game.Click("startButton");
        game.Run(.5);
        other.Find();
        other.Follow();
        game.Run(.5);
        // The key is read from the message about the created match, which must have arrived in the
        // half second before. Without this step the match does not begin, which is what the test
        // of the opponent who does not come relies on.
        other.GetReady(other.Last<OnMatchCreatedCommand>().data.matchKey);
        game.Run(.5);
        Assert.True(IsInMatch);
        return other;
    }

    /// <summary>
    /// The rating after the match equals the change shown, so the player starts from 0. A win
    /// brings 30. With the loss set to 8, a draw brings (30 - 8) / 2 = 11, and a defeat leaves 0 at
    /// 0.
    /// </summary>
    [Theory]
    [InlineData("VICTORY", 30)]
    [InlineData("DEFEAT", 0)]
    [InlineData("DRAW", 11)]
    public void A_match_leads_to_its_results_and_back_and_counts_once(string result, int rating)
    {
        long money;
        using (var game = EnterMenu())
        {
            game.Server!.Get<GameContent>().Rules.leagues[0].loss = 8; // A draw brings half of what a win is above it.
            var other = Meet(game);
            if (result == "VICTORY") other.GiveUp();
            if (result == "DEFEAT") TheGame.GetClass<GameController>().ForceEndGame();
            // Nobody ends a draw early, so the clock has to run through the whole match; in the
            // other cases somebody has just left and a minute is enough.
            game.Run(result == "DRAW" ? 200 : 60);
            Assert.Equal(result, game.See("resultLabel").Get<Text>()!.Value);
            // The first half of the format also serves zero, so the label is expected to read
            // "+30", "+11" or "+0".
            Assert.Equal(rating.ToString("+0;-#"), game.Read("changeLabel"));
            Assert.False(game.Has("equalFlagsLabel"));
            game.Click("leaveGameButton");
            game.Run(3);
            Assert.True(IsInMenu());
            game.AssertMirrorsServer();
            // Kept for the second session below, which has no other way to know what the match has
            // paid.
            money = TheGame.GetClass<WalletController>().GetMoney(CurrencyTypeEnum.Soft);
            Assert.Equal(rating, TheGame.GetClass<UserController>().Rating);
        }
        // A new session on the same folder. If the result were applied again on signing in, or had
        // never been stored, rating or money would differ from the values of the first session.
        using (var game = Start())
        {
            game.Run(5);
            Assert.Equal(rating, TheGame.GetClass<UserController>().Rating);
            Assert.Equal(money, TheGame.GetClass<WalletController>().GetMoney(CurrencyTypeEnum.Soft));
        }
    }

    /// <param name="leaver">Who leaves just before the end. An opponent who closes his game has not given up.</param>
    [Theory]
    [InlineData("nobody", "DEFEAT", true)]
    [InlineData("player", "DEFEAT", false)]
    [InlineData("opponent", "VICTORY", false)]
    [InlineData("opponent's game", "DEFEAT", true)]
    public void A_result_with_equal_flags_is_explained_when_time_has_decided_it(string leaver, string result, bool isExplained)
    {
        using var game = EnterMenu();
        var other = Meet(game);
        var battle = game.Server!.Get<Matches>().Of(game.Self())!.Battle;
        var nexus = Array.Find(battle.Sides, side => side.Player == game.Self())!.Nexus;
        // A tenth of the castle's health is lost, so no castle falls and the flags stay equal, but
        // the player is behind in health. That is why he loses when time runs out.
        battle.HealthRules.TakeDamage(nexus, nexus.Stats.MaxHealth / 10, null);
        // Stops four seconds before the end, so that the leaver acts while the match still runs.
        // The 20 seconds after that carry it past its end in each case.
        game.Run(battle.TimeLeft - 4);
        if (leaver == "player") TheGame.GetClass<GameController>().ForceEndGame();
        if (leaver == "opponent") other.GiveUp();
        // Only the opponent's connection goes. The match runs on to its end, so health decides and
        // the defeat is explained, whereas giving up hands the player a victory although his
        // castle is the weaker one.
        if (leaver == "opponent's game") game.DismissOthers();
        game.Run(20);
        Assert.Equal(result, game.Read("resultLabel"));
        Assert.Equal(isExplained, game.Has("equalFlagsLabel"));
    }

    /// <summary>A late sync would undo what the player does first. A server that never answers holds nobody for long.</summary>
    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 10)]
    public void The_menu_opens_when_it_is_up_to_date(bool isServerAsleep, double seconds)
    {
        using var game = EnterMenu();
        Meet(game).GiveUp();
        game.Run(60);
        // Set only now, after the results are there, so that the delay strikes the sync on the way
        // to the menu and not the match itself.
        game.RoundTrip = 4;
        game.IsServerAsleep = isServerAsleep;
        game.Click("leaveGameButton");
        // Looks half a second before and half a second after the expected moment. With a round
        // trip of 4 the load window must be up at 3.5 and gone at 4.5; with a sleeping server, up
        // at 9.5 and gone at 10.5.
        game.Run(seconds - .5);
        Assert.True(game.Get<LoadPresenter>().IsShown);
        game.Run(1);
        Assert.False(game.Get<LoadPresenter>().IsShown);
        Assert.True(game.Get<GlobalStateController>().IsInMainMenu);
    }

    [Fact]
    public void A_sync_that_comes_after_the_menu_has_opened_undoes_no_upgrade_and_counts_no_gift_twice()
    {
        using var game = EnterMenu();
        // Copies and money are put into the server's stores behind the client's back. The restart
        // below lets the client read them, or it could not pay for the upgrades.
        game.OnServer<CardStore>(cards =>
        {
            cards.AddCopies(game.Self(), "archer", 50);
            cards.AddCopies(game.Self(), "rocket", 50);
        });
        game.OnServer<WalletStore>(wallets => wallets.Add(game.Self(), CurrencyTypeEnum.Soft, 500));
        game.Restart();
        Meet(game).GiveUp();
        game.Run(60);
        // The gift is made while the player still looks at the results, so the client first learns
        // of it from the sync that is about to be late.
        game.OnServer<Rewards>(rewards => rewards.GiveAtHome(game.Self(), ItemText.ReadAll(["soft 100", "archer 3"])));
        game.IsServerAsleep = true;
        game.Click("leaveGameButton");
        // A sleeping server holds the menu back for about ten seconds, so after eleven it is open
        // and the sync is still missing. The first upgrade is therefore made on old data.
        game.Run(11);
        Upgrade("archer");
        game.Run(1);
        // From here on answers take two seconds. The second upgrade, 1.5 seconds later, falls
        // between two syncs, so both orders of upgrade and sync are covered.
        game.RoundTrip = 2;
        game.IsServerAsleep = false;
        game.Run(1.5);
        Upgrade("rocket"); // The late sync has come, and the next one is on its way.
        game.Run(6);
        // The gift's window covers the home page. The experience of the last upgrade waits behind it.
        Assert.Equal([RewardTypeEnum.PlayerExp], game.Get<RewardsController>().GetPoolRewards().Select(reward => reward.type));
        // The rewards must be taken first: until then the client still holds back what the server
        // has already counted, and the comparison would not be a fair one.
        game.TakeAllRewards();
        game.AssertMirrorsServer();

        // Asserts that the client accepts the purchase, so a missing copy or too little money
        // fails here and not in the comparison at the end.
        void Upgrade(string card) => Assert.True(game.Get<UserCardsController>().PurchaseCardLevelUp(new(card)));
    }

    [Fact]
    public void A_double_click_between_two_frames_looks_for_one_match()
    {
        using var game = EnterMenu();
        // No frame runs between the two clicks, so the second one comes before the client has had
        // a frame in which to react to the first.
        game.ClickWithinFrame("startButton", "startButton");
        game.Run(10);
        Assert.True(IsInMatch);
    }

    /// <param name="lead">Seconds by which the news of the end comes before the last blow: they have a connection each.</param>
    [Theory, InlineData(0), InlineData(.2)]
    public void A_castle_falls_before_the_results_come(double lead)
    {
        using var game = EnterMenu();
        game.Click("startButton");
        game.Run(18);
        var match = game.Match()!;
        var seat = match.SeatOf(game.Self());
        // Sends the news of the end over the player's game connection while the battle itself
        // still runs on the server. The blow follows in a turn of its own, after the lead.
        game.Server!.Get<Turns>().Run(() =>
        {
            seat.Game!.Send(new OnMatchFinishCommand { matchKey = seat.Key, winnerId = seat.Player });
            seat.Game.Send(new OnMatchDestroyCommand());
        });
        game.Run(lead);
        game.Server.Get<Turns>().Run(() =>
        {
            // More damage than any castle has health, so one blow is enough. The flush then sends
            // it at once instead of leaving it for later.
            match.Battle.HealthRules.TakeDamage(seat.Side.Other.Nexus, float.MaxValue, null);
            match.Flush();
        });
        game.Run(10);
        Assert.Equal("VICTORY", game.See("resultLabel").Get<Text>()!.Value);
        // Counts the fully visible flags at each castle. None at one and three at the other show
        // that the fall was still played, although the results were announced before it.
        Assert.Equal([0, 3], game.Root.GetBelow<NexusFlags>().Select(flags => flags.Object.GetBelow<Image>().Count(flag => flag.Alpha == 1)));
    }

    [Fact]
    public void A_search_can_be_ended_and_begun_again()
    {
        using var game = EnterMenu();
        // The second round shows that a cancelled search leaves nothing behind that would hinder
        // the next one.
        for (int time = 0; time < 2; time++)
        {
            game.Click("startButton");
            game.Run(1);
            game.Click("cancelButton");
            game.Run(1);
            Assert.True(IsInMenu());
            Assert.False(TheGame.GetClass<GameService>().HasGame);
        }
        // Longer than a search needs to find a match, as the six seconds below show. A search that
        // had survived its cancelling would bring the player into a match here.
        game.Run(10);
        Assert.True(IsInMenu());
        game.Click("startButton");
        game.Run(6);
        Assert.True(IsInMatch);
    }

    /// <summary>The towers and units that client and server have, by their numbers.</summary>
    static void AssertSameField(HeadlessGame game)
    {
        // Compares pairs of number and health. Both lists are sorted because the two ends keep
        // their entities in different orders. Spells are left out, and on the client an entity
        // that cannot be hurt counts with health 0.
        var battle = game.Server!.Get<Matches>().Of(TheGame.GetClass<UserController>().UserId)!.Battle;
        var onClient = TheGame.GetClass<EntityService>().GetEntities(onlyValids: true)
            .Where(entity => entity is not Spell)
            .Select(entity => (entity.EntityId.Value, entity.GetModuleComponent<IVictim>()?.Health ?? 0));
        // Neutral towers are not among the entities of either side, so they are added separately.
        var onServer = battle.Sides.SelectMany(side => side.Entities).Concat(battle.NeutralTowers)
            .Select(entity => (entity.EntityId.Value, entity.Health));
        Assert.Equal(onServer.Order(), onClient.Order());
    }

    [Fact]
    public void After_a_cut_the_match_goes_on_and_after_a_long_one_it_is_resumed()
    {
        using var game = EnterMenu();
        game.Click("startButton");
        game.Run(40);
        // Three seconds are bridged by reconnecting, and the match is simply still there
        // afterwards. The 28 seconds further down are too long: the fatal window opens and only a
        // restart leads back.
        game.IsOffline = true;
        game.Run(3);
        game.IsOffline = false;
        game.Run(5);
        Assert.True(IsInMatch);
        AssertSameField(game);

        // Has to be announced before the cut, because the error is logged while the connection is
        // down.
        game.ExpectErrors("Reconnect to main server fatal failed");
        game.IsOffline = true;
        game.Run(28);
        Assert.True(IsBroken);
        game.IsOffline = false;
        game.Click("restartButton");
        game.Run(6);
        Assert.True(IsInMatch);
        AssertSameField(game);
        game.Run(150);
        game.Click("leaveGameButton");
        game.Run(3);
        Assert.True(IsInMenu());
        var player = game.Server!.Get<PlayerStore>().Get(TheGame.GetClass<UserController>().UserId);
        // The player left this match and came back into it, and it must still be entered once,
        // whatever its result was.
        Assert.Equal(1, player.Wins + player.Losses + player.Draws);
    }

    /// <summary>
    /// The rival has built nearer to the well, but later. By itself a client would take him for the holder, after a cut in
    /// which both towers are finished as well as after a restart.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_comes_back_into_a_match_sees_who_holds_the_neutral_towers(bool isOwn)
    {
        using var game = EnterMenu();
        Meet(game);
        game.Run(8);
        var match = game.Server!.Get<Matches>().Of(game.Self())!;
        var well = match.Battle.NeutralTowers.Single();
        // The side that builds first and so shall hold the well: the player's own or, in the
        // second case, the rival's.
        var holders = match.SeatOf(game.Self()).Side;
        if (!isOwn) holders = holders.Other;
        // Places the wall straight on the server, past hand and mana. The position is an offset
        // from the middle of the well.
        void Build(Side side, int x, int y) => game.Server!.Get<Turns>().Run(() =>
            match.Battle.CardPlay.Place(side, match.Battle.Content.Stats("brick_wall", 1), new(well.Middle.X + x, well.Middle.Y + y), side.Nexus));
        // The six seconds give the towers time to be finished and the client time to return. The
        // server's holder is checked first, so a failure tells which end is wrong.
        void AssertHeldBy(Side holder)
        {
            game.Run(6);
            Assert.Equal(holder, well.Owner);
            Assert.Equal(holder.Player, TheGame.GetClass<EntityService>().GetEntity(well.EntityId)!.PlayerId);
        }

        // The holder's tower stands at (1, 1), about 1.41 from the well, and the rival's at (1,
        // 0), a distance of 1. Going by distance would pick the rival, going by time the holder.
        Build(holders, 1, 1);
        game.Run(1);
        Build(holders.Other, 1, 0);
        game.Run(2);
        game.IsOffline = true;
        // No tower is finished when the connection goes, so the client misses both completions and
        // has to learn the holder from the server.
        Assert.Null(well.Owner);
        game.Run(4);
        game.IsOffline = false;
        for (int time = 0; time < 2; time++)
        {
            AssertHeldBy(holders);
            TheGame.GetClass<GlobalStateController>().Restart();
        }
        AssertHeldBy(holders);
        // Kills the tower through which the well is held, so that it passes to the rival. The
        // restart after it shows that the new holder is told as faithfully as the first.
        game.Server.Get<Turns>().Run(() => match.Battle.HealthRules.Kill(well.Parent!, null));
        AssertHeldBy(holders.Other);
        TheGame.GetClass<GlobalStateController>().Restart();
        AssertHeldBy(holders.Other);
    }

    [Fact]
    public void When_the_opponent_does_not_come_the_search_goes_on()
    {
        using var game = EnterMenu();
        var other = new MatchPlayer(game.Join(opponent), opponent, game.Run);
        game.Click("startButton");
        game.Run(.5);
        other.Find();
        other.Follow();
        // The opponent was found but never says that he is ready, so the match does not start.
        // Once he gives up, the player's search goes on without a new click and ends with a bot.
        game.Run(1);
        Assert.False(IsInMatch);
        other.GiveUp();
        game.Run(10);
        Assert.True(IsInMatch);
        Assert.True(TheGame.GetClass<GameService>().EnemyIsBot());
    }

    /// <summary>Whatever the client does at that moment to get into the match.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void A_match_that_is_called_off_while_it_loads_is_followed_by_another(int frames)
    {
        using var game = EnterMenu();
        game.ExpectErrors("Connected to combat server");
        game.Click("startButton");
        while (!TheGame.GetClass<GameService>().HasMatchInfo) game.Run();
        // Lets the client get 0, 1 or 3 frames further into loading before the match is called
        // off, so that the abort meets different steps of it.
        for (int frame = 0; frame < frames; frame++) game.Run();
        var match = game.Server!.Get<Matches>().Of(TheGame.GetClass<GameService>().PlayerId)!;
        game.Server.Get<Turns>().Run(match.Abort);
        game.Run(10);
        Assert.True(IsInMatch);
        // The number must be a new one, or the player would merely have stayed in the match that
        // was called off.
        Assert.NotEqual(match.Plan.Number, TheGame.GetClass<GameService>().MatchId);
    }

    [Fact]
    public void Who_ends_his_search_after_a_match_was_called_off_can_begin_another()
    {
        using var game = EnterMenu();
        game.Click("startButton");
        game.RunUntil(() => game.Get<GameService>().HasMatchInfo);
        game.OnServer<Matches>(matches => matches.Of(game.Self())!.Abort());
        // The button comes back when the client has returned to searching. Only then is there a
        // search that the player can end.
        game.RunUntil(() => game.Has("cancelButton"));
        game.Click("cancelButton");
        game.Run(3);
        game.Click("startButton");
        game.Run(10);
        Assert.True(IsInMatch);
    }

    [Fact]
    public void A_search_outlives_a_lost_connection()
    {
        using var game = EnterMenu();
        game.Click("startButton");
        game.Run(1);
        game.IsOffline = true;
        game.Run(4);
        game.IsOffline = false;
        game.Run(12);
        Assert.True(IsInMatch);
    }

    /// <summary>The first message names no opponent, the second a match that does not exist.</summary>
    [Fact]
    public void An_opponent_who_is_none_does_not_end_the_search()
    {
        using var game = EnterMenu();
        game.ExpectErrors("There is no such match");
        var client = game.Server!.Get<Clients>().Find(TheGame.GetClass<UserController>().UserId)!;
        game.Click("startButton");
        game.Run(.5);
        // A message without data, so there is no opponent to read from it. The search must go on
        // and its cancel button must stay.
        game.Server.Get<Turns>().Run(() => client.Send(new OnFindEnemyCommand()));
        game.Run(2);
        game.See("cancelButton");
        game.Server.Get<Turns>().Run(() => client.Send(new OnFindEnemyCommand { data = new() { key = 99, team = [new() { userId = opponent }] } }));
        game.Run();
        // After one frame the client has believed the second message and hidden the button. It
        // returns within 0.2 seconds, once the server has answered that there is no match 99.
        Assert.False(game.Root.GetBelow<FindMatchView>().Single().Object.Find("cancelButton")!.IsLive);
        game.Run(.2);
        game.See("cancelButton");
        game.Run(8);
        Assert.True(IsInMatch);
    }

    /// <summary>Wherever the player is, a restart leads to the menu, or back into the match that still runs.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(4.3, true)]
    [InlineData(10, true)]
    [InlineData(200, false)]
    public void A_restart_leads_out_of_every_moment_of_a_match(double moment, bool resumes)
    {
        using var game = EnterMenu();
        game.Click("startButton");
        game.Run(moment);
        TheGame.GetClass<GlobalStateController>().Restart();
        game.Run(6);
        // Checks both states together, so that exactly one of them holds. After 1 second the
        // player is still searching and after 200 the match is over, so both lead to the menu; 4.3
        // and 10 fall within the match.
        Assert.Equal((resumes, !resumes), (IsInMatch, IsInMenu()));
        if (resumes) AssertSameClock(game);
    }

    [Fact]
    public void A_restart_before_the_battle_begins_skips_nothing_of_the_countdown()
    {
        using var game = EnterMenu();
        game.Click("startButton");
        // Restarts as soon as the match is known, while the countdown has yet to run. A client
        // that began its own count anew or skipped it would be off from the server's clock.
        game.RunUntil(() => game.Get<GameService>().HasMatchInfo);
        TheGame.GetClass<GlobalStateController>().Restart();
        game.Run(6);
        AssertSameClock(game);
    }

    /// <summary>
    /// A quarter of a second is allowed, since news from the server takes time to reach the client.
    /// </summary>
    static void AssertSameClock(HeadlessGame game) =>
        Assert.Equal(game.Match()!.Battle.TimeLeft, TheGame.GetClass<GameController>().GetTimeLeft(), .25);

    [Fact]
    public void A_card_is_paid_for_and_stands_on_both_fields()
    {
        using var game = EnterMenu();
        game.Click("startButton");
        game.Run(18);
        var battle = TheGame.gameContainer!;
        var cards = battle.Get<GameDeckController>();
        var mana = battle.Get<ManaController>();
        var player = TheGame.GetClass<GameService>().PlayerId;
        // Only a tower of size 1 will do, as the search below looks at single cells. If the hand
        // holds none, First throws and the test fails here.
        int slot = Enumerable.Range(0, 4).First(slot => cards.PeekFromHand(player, false, slot) is TowerModel { Size: 1 });
        cards.SelectSlot(player, slot);
        var card = (TowerModel)cards.TakeSelectedCard(player)!;
        var map = battle.Get<MapController>();
        var energy = battle.Get<EnergyController>();
        // Looks for a free cell that a node can feed. Where no node is in reach, FirstOrDefault
        // gives an empty value whose Node is null, and the cell is passed over.
        var (cell, feeder) = map.GetBuildArea(player)
            .Where(cell => !map.IsObstacle(cell))
            .Select(cell => (cell, energy.FindConnectNodes(Map.CellToWorld2D(cell), player).FirstOrDefault().Node))
            .First(place => place.Node != null);

        int before = mana.GetManaAmount(player);
        var request = new TowerParameters(card, cell, player) { ParentId = feeder.EntityId, Level = TowerFactory.OwnLevel };
        Assert.NotNull(game.Await(battle.Get<TowerFactory>().Spawn(request)));
        Assert.Equal(before - card.RequiredMana, mana.GetManaAmount(player));
        AssertSameField(game);

        // The same place is taken now, and the card is not in the hand any more.
        game.ExpectErrors("The card is not in the hand");
        // The very same request is sent again and must give null. The fields are compared once
        // more to show that neither end kept a tower from it.
        Assert.Null(game.Await(battle.Get<TowerFactory>().Spawn(request)));
        game.Run(5);
        AssertSameField(game);
    }

    /// <param name="isEarly">The news comes before the client is ready to hear it, else together with the beginning.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_that_ends_while_it_loads_still_has_its_results(bool isEarly)
    {
        using var game = EnterMenu();
        game.Click("startButton");
        game.Run(10);
        var player = TheGame.GetClass<GameService>().PlayerId;
        var match = game.Server!.Get<Matches>().Of(player)!;
        // The restart throws the client out of the running match, so that it has to load it again.
        // The loop then waits until the server sees the seat as loading.
        TheGame.GetClass<GlobalStateController>().Restart();
        game.Run();
        while (!match.Seats[0].IsLoading) game.Run();
        if (isEarly)
        {
            // In the early case the two messages go directly to the client and the battle is left
            // alone; otherwise the battle itself is ended on the server.
            var client = game.Server.Get<Clients>().Find(player)!;
            game.Server.Get<Turns>().Run(() =>
            {
                client.Send(new OnMatchFinishCommand { matchKey = match.Seats[0].Key, winnerId = player });
                client.Send(new OnMatchDestroyCommand());
            });
        }
        else match.Battle.End(new(match.Seats[0].Side, BattleEnd.Nexus));
        game.Run(8);
        Assert.Equal("VICTORY", game.See("resultLabel").Get<Text>()!.Value);
        game.Click("leaveGameButton");
        game.Run(3);
        Assert.True(IsInMenu());
    }

    [Fact]
    public void Practice_changes_nothing()
    {
        using var game = EnterMenu();
        game.Click("hamburgerButton");
        game.Click("practiceButton");
        game.Run(2);
        Assert.True(IsInMatch);
        Assert.Equal("Coach", TheGame.GetClass<GameService>().GetEnemy().Nickname);
        long money = TheGame.GetClass<WalletController>().GetMoney(CurrencyTypeEnum.Soft);
        // Runs the practice match through to its end, so that a reward or a change of rating would
        // have had its chance to come.
        game.Run(200);
        game.Click("leaveGameButton");
        game.Run(3);
        Assert.True(IsInMenu());
        Assert.Equal((0, money), (TheGame.GetClass<UserController>().Rating, TheGame.GetClass<WalletController>().GetMoney(CurrencyTypeEnum.Soft)));
    }

    [Fact]
    public void A_menu_that_cannot_be_loaded_after_a_match_leads_to_the_fatal_window_and_on()
    {
        using var game = EnterMenu();
        game.Click("hamburgerButton");
        game.Click("practiceButton");
        game.Run(2);
        TheGame.GetClass<GameController>().ForceEndGame();
        game.Run(20);
        string key = TheGame.GetClass<GameSettings>().main;
        // A scene key that leads nowhere makes the way back to the menu fail. The right key must
        // be restored before the restart button is pressed, or the restart would fail in the same
        // way.
        TheGame.GetClass<GameSettings>().main = "nothing";
        game.Click("leaveGameButton");
        game.Fail(() => Assert.Throws<AggregateException>(() => game.Run(3)));
        Assert.True(IsBroken);
        TheGame.GetClass<GameSettings>().main = key;
        game.Click("restartButton");
        game.Run(5);
        Assert.True(IsInMenu());
    }

    [Fact]
    public void A_mission_takes_the_place_of_the_menu_or_of_the_search()
    {
        using var game = EnterMenu();
        var scenario = TheGame.GetClass<ScenarioService>();
        TheGame.GetClass<GlobalStateController>().Restart();
        // Set before any frame has run after the restart, so the mission is already waiting when
        // the menu would open, and the match comes up in its place.
        scenario.SetAutostartMission("first_battle", pve: false, isAutostart: false);
        game.Run(5);
        Assert.True(IsInMatch);
        Assert.Equal("Pim", TheGame.GetClass<GameService>().GetEnemy().Nickname);
        TheGame.GetClass<GameController>().ForceEndGame();
        game.Run(60);
        game.Click("leaveGameButton");
        game.Run(3);
        Assert.True(IsInMenu());

        game.Click("startButton");
        game.Run(3);
        Assert.True(IsInMenu());
        // The same press left the player in the menu for three seconds just before; with a mission
        // set it brings him into a match in that time.
        scenario.SetAutostartMission("first_battle", pve: false, isAutostart: true);
        game.Click("startButton");
        game.Run(3);
        Assert.True(IsInMatch && TheGame.GetClass<GameService>().IsMission);
    }

    [Fact]
    public void A_level_that_cannot_be_loaded_leads_to_the_fatal_window_and_on()
    {
        using var game = EnterMenu();
        game.ExpectErrors("Failed to read file");
        // The level cannot be read without its maps. The test never puts the file back, so the
        // restart has to find its way into the match from there by itself.
        File.Delete(TheGame.GetClass<StaticFileController>().GetPath("dict", "maps.json"));
        game.Click("startButton");
        game.Fail(() => Assert.Throws<AggregateException>(() => game.Run(8)));
        Assert.True(IsBroken);
        game.Click("restartButton");
        game.Run(8);
        Assert.True(IsInMatch);
    }
}
