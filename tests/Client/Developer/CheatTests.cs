/*
 * Drives the developer console of a headless game and checks the outcome on the client and on the
 * server that the game talks to. Most tests enter the menu through Enter, or through a helper such
 * as SurvivalPlayer or GuildTable, then call Use with a function's name, which opens the console,
 * searches for it and clicks it. Pick answers a dropdown that a function opens. Run lets game time
 * pass, so that commands, loading and fights come to their end before the result is read from
 * client services or server stores.
 */
using System.Reflection;
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Combat.Maps;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Developer.Commands;
using Halden.Developer.Panel;
using Halden.Guilds.Commands;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Pve.Road;
using Halden.Shops.Offers;
using Halden.Shops.SlotMachine;
using Halden.Ui.Kit;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Content;
using Server.Host;
using Server.Matches;
using Server.Missions;
using Server.Players;
using Server.Shops;
using Server.Survival;

namespace Tests;

/// <summary>What the console's functions do, on both sides.</summary>
public sealed class CheatTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test, so each one has a folder
    /// of its own, deleted at the end.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("cheats");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void An_ordinary_server_refuses_every_cheat()
    {
        Type[] strays = [typeof(DebugDestroyEntityCommand), typeof(DebugGetPosCommand), typeof(SlotsDebugJackpotCommand)];
        // Cheats are found by the prefix of their command's name or by the gacha namespace, so a
        // new command of that kind is tested without being listed. The strays fit neither rule and
        // have to be named.
        var cheats = typeof(DebugView).Assembly.GetTypes()
            .Where(type => type.GetCustomAttribute<CommandDataAttribute>()?.Name is { } name && name.StartsWith("xserver.")
                && (name.StartsWith("xserver.dev_") || name.StartsWith("xserver.training_") || type.Namespace == typeof(GachaData).Namespace))
            .Concat(strays)
            .ToList();
        using var hand = new MatchHand();
        var game = hand.Game;
        game.ExpectErrors("needs a server in developer mode");
        var refused = new List<string?>();
        game.Get<CommandErrorHandler>().Received += error => refused.Add(error.command);

        // Each cheat needs a constructor without parameters, or the test fails here. The commands
        // go out empty: the refusal must not depend on what is in them.
        foreach (var cheat in cheats) game.Get<QvCommandServer>().SendCommandAndForget((IData)Activator.CreateInstance(cheat)!);
        game.Run(1);

        // Both lists are sorted, so the order of the answers does not matter, but a cheat that is
        // not refused, or refused twice, breaks the equality.
        Assert.Equal(cheats.Select(cheat => cheat.GetCustomAttribute<CommandDataAttribute>()!.Name).Order(), refused.Order());
    }

    [Fact]
    public void Both_sides_agree_after_all_cards_money_and_ratings()
    {
        using var game = Enter();
        // One use is not taken to be enough: after all twelve, each card has to stand at the last
        // level of its rarity, as checked below.
        for (int round = 0; round < 12; round++) game.Use("Open All Cards");
        game.Use("Set Money");
        Assert.False(game.Has("widgetsContainer/Unknown"));
        // Each click on the action adds as much as the player had at this moment, so two clicks
        // make it three times as much: 30 would become 90.
        long gems = game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Hard);
        game.Click("hard/action");
        game.Click("hard/action");
        game.PressEscape();
        Assert.Equal(3 * gems, game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Hard));
        game.Use("Add Card Exp");
        game.Pick("archer");
        game.App.Keyboard.Type("7");
        game.Click("DebugInputFieldView/confirmButton");
        game.Use("Get Chests");
        game.Use("Set Rating", "900"); // Its syncs come while the upgrades' experience still waits to be shown.
        game.CloseConsole();
        // The rewards must be taken before the two sides are compared, since the client may still
        // hold back what it has not shown yet.
        game.TakeAllRewards();

        game.AssertMirrorsServer();
        var cards = game.Get<CardService>();
        Assert.All(cards.GetCards(), card =>
        {
            Assert.False(game.Get<UserCardsController>().IsCardLocked(card.Id));
            Assert.Equal(cards.GetCardLastLevel(card.Rarity), game.Get<UserCardsController>().GetCardLevel(card.Id));
        });

        game.Use("Reset player level");
        game.Use("Recalc biomes");
        game.Use("Set Fallproof Rating", "500");
        game.Use("Set Max Rating", "300");
        var user = game.Get<UserController>();
        // The maximum set last pulls the others along: the fallproof rating was 500 and must come
        // down to 300 with the rating.
        Assert.Equal((1, 300, 300, 300), (user.Level, user.FallproofRating, user.Rating, user.MaxRating));
        // The cards of higher leagues stay the player's, but the client locks them by the rating.
        Assert.All(game.DifferencesFromServer(), difference => Assert.EndsWith("locked: client True, server False", difference));
    }

    [Fact]
    public void Shops_and_the_toy_machine_can_be_set_up_at_any_rating()
    {
        using var game = Enter();
        game.Use("Set Money");
        game.See("token/input").Get<TextBox>()!.Field.Value = "2";
        game.Click("token/action");
        game.PressEscape();
        game.Use("Offers");
        // The id is taken from the server's own list, and the client must then know the offer by
        // it.
        string offer = game.Server!.Get<SpecialOffers>().Ids.Last();
        game.Pick(offer);
        Assert.NotNull(game.Get<ShopOffersService>().GetOffer(offer));

        game.MoveCalendar(TimeSpan.FromDays(2.5)); // The PvP shop runs at weekends.
        game.Use("Set PvP Shop Exp", "321");
        Assert.Equal(321, game.Server.Get<PvpShopStore>().Exp(game.Self()));

        game.Use("Slots");
        // The pattern is fixed beforehand, so the spin that follows has a known prize in place of
        // a random one.
        game.Use("Set Slot Pattern");
        game.Pick("gems");
        game.CloseConsole();
        game.Click("spinKey");
        game.Run(8);
        game.TakeAllRewards();
        // A new player has 30 gems, and the spin adds the prize that the balance gives for this
        // pattern.
        Assert.Equal(30 + Balance.Of("slots.chances_in_1000[?(@.pattern == 'gems')].rewards[0]"), game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Hard));
        game.Use("Get jackpot in slots");
        game.Run(6);
        game.Server.Get<GameContent>().Rules.match.winsForAChest = 0; // Rules may do without chests.
        game.Use("Get gacha values");
        int jackpot = Balance.Of("slots.jackpot.starts_at");
        // Once the jackpot is paid, its value is back at the start and the last decay at 0.
        Assert.Contains($"jackpot</align>\n lastDecay:  0\n value:  {jackpot}\n", game.Read("labelField"));
        // The jackpot is paid in soft. The margin of 1000 leaves room for what the player had or
        // won besides.
        Assert.InRange(game.Server.Get<WalletStore>().Count(game.Self(), CurrencyTypeEnum.Soft), jackpot, jackpot + 1000);
    }

    /// <summary>
    /// The names after the flag are the functions that decline only in that place: Slots during a
    /// match, mana and fog outside of one. They are added to those that decline in both.
    /// </summary>
    [Theory]
    [InlineData(false, "Get mana from server", "Disable Fog [survival]")]
    [InlineData(true, "Slots")]
    public void A_plain_function_says_why_it_does_nothing_and_leaves_the_game_unstuck(bool isInMatch, params string[] outOfPlace)
    {
        // These would end the match or the game in the middle of the loop, and the next group
        // would cover the console, so both are left out of it.
        string[] ending = ["Restart", "Destroy Own Nexus", "Destroy Enemy Nexus"];
        string[] covering = ["Console", "Show gdpr window", "Show Ads video"];
        string[] unprepared =
            ["Get jackpot in slots", "Skip pve open time", "Get pve reward", "God mode PvE", "Create match", "Cancel match", "Join match"];
        using var game = Enter();
        game.ExpectErrors("Error message received", "Can't find a slots window", "FogBehaviour not found");
        var opened = new List<Uri>();
        // Pages are noted here instead of being opened in a browser.
        game.App.System.Opener = opened.Add;
        if (isInMatch) StartMatch(game);
        game.OpenConsole();
        var functions = game.See("DebugView").Get<DebugView>()!.GetFunctions().OfType<DebugView.ButtonWidget>();
        var declined = new List<string>();

        // The digits' switch is one for all games of this process.
        foreach (string name in functions.Select(function => function.Name).Except([.. ending, .. covering, "Debug Bubble UI"]))
        {
            game.Use(name);
            // A function that declines says so in the status line, and the colour tells such a
            // message from an ordinary one.
            if (game.See("statusLine").GetBelow<Text>().Single().Color == Colors.Short) declined.Add(name);
        }

        Assert.Equal(unprepared.Concat(outOfPlace).Order(), declined.Order());
        // After all functions have been used, the player must still be where the test began, in
        // the menu or in the match.
        Assert.Equal(!isInMatch, game.Get<GlobalStateController>().IsInMainMenu);
        var testPage = Assert.Single(opened);
        Assert.Equal(200, game.Server!.Answer(new(HttpMethod.Get, testPage)).Status);
        // The same page answers 200 in developer mode and 400 without it, so its address alone
        // does not open it.
        game.Server.Get<DeveloperMode>().IsOn = false;
        Assert.Equal(400, game.Server.Answer(new(HttpMethod.Get, testPage)).Status);
    }

    [Fact]
    public void The_game_reads_the_language_and_the_fog_that_the_console_has_stored()
    {
        using var game = Enter();
        // The spaces around the comma must not become part of the names.
        game.Use("Set Fog Regions", "meadow ,  attic");
        Assert.Equal(["meadow", "attic"], game.Get<SurvivalPresenter>().GetOpenedFogLevels());

        game.Use("Set language");
        game.Click("ru-RU");
        game.Restart();
        game.OpenConsole();
        // The prompt is in Russian after a restart, so the language was stored and not only
        // switched in the running game.
        Assert.StartsWith("Печатайте", game.Status());
    }

    [Fact]
    public void A_direct_fight_answers_a_search_and_earns_nothing()
    {
        using var game = Enter();
        game.Click("startButton");
        // Half a second is short enough for the search to be still on when the command arrives, so
        // the forced battle has to take its place.
        game.Run(.5);
        game.Get<QvCommandServer>().SendCommandAndForget(new DebugForceStartBattle { mapId = "rockery" });
        game.Run(18);
        Assert.Equal("rockery", game.Get<GameService>().CurrentGame!.MapId);

        game.Use("Destroy Enemy Nexus");
        game.CloseConsole();
        game.Run(10);
        game.Click("leaveGameButton");
        game.Run(3);
        // The fight was won, yet the rating is still 0.
        Assert.Equal((true, 0), (game.Get<GlobalStateController>().IsInMainMenu, game.Players().Get(game.Self()).Rating));
        game.AssertMirrorsServer();
    }

    /// <summary>
    /// The last case lets the time run out with both nexuses standing, which is neither a win nor a
    /// loss.
    /// </summary>
    [Theory]
    [InlineData("Destroy Enemy Nexus", null, 1, 0), InlineData("Destroy Own Nexus", null, 0, 1), InlineData("Set Match time", "1", 0, 0)]
    public void A_duel_can_be_ended_at_once(string function, string? value, int wins, int losses)
    {
        using var game = Enter();
        StartMatch(game);
        // Mana is held within its range: 25 becomes 10 and -3 becomes 0. The second check allows
        // up to 1, as the battle goes on and mana may grow before it is read.
        game.Use("Set Own Mana", "25");
        Assert.Equal(10, TheGame.GetClass<ManaController>().GetManaAmount(game.Self()));
        game.Use("Set Own Mana", "-3");
        Assert.InRange(game.Server!.Get<Matches>().Of(game.Self())!.SeatOf(game.Self()).Side.Mana, 0, 1);

        game.Use(function, value);
        game.Run(10);

        var player = game.Players().Get(game.Self());
        // The sum of 1 shows that the match was counted exactly once, and makes it a draw where
        // wins and losses are both 0.
        Assert.Equal((wins, losses, 1L), ((int)player.Wins, (int)player.Losses, player.Wins + player.Losses + player.Draws));
        Assert.True(game.Has("GameResultsView"));
    }

    [Fact]
    public void A_mission_can_be_started_under_a_lesson_and_won_while_its_script_holds_the_battle()
    {
        using var game = SignedIn.EnterMenu(folder, hasLessons: true, isDeveloper: true);
        game.Use("Training");
        game.PressEscape();
        game.Use("Run Scenario", "1");
        game.Run(15);
        // The script has stopped the battle here. The cheats below must still get through and
        // bring up the results.
        Assert.True(((MissionMatch)game.Server!.Get<Matches>().Of(game.Self())!).Script.IsStopped);

        game.Use("Skip tutorial");
        game.Use("Destroy Enemy Nexus");
        game.Run(10);
        Assert.True(game.Has("GameResultsView"));
    }

    [Fact]
    public void Survival_can_be_skipped_through_and_reset()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        game.Develop();
        player.Start();
        game.Use("Disable Fog [survival]");
        game.Use("God mode PvE");
        game.Use("Set Rating", "110");
        var nexus = player.Siege.Player.Nexus;
        // Damage equal to the full health would destroy the nexus if God mode did not work. The
        // region counted as held below shows that the siege was won all the same.
        player.Siege.Battle.HealthRules.TakeDamage(nexus, nexus.Health, source: null);
        game.Use("Set Match time", "2");
        game.CloseConsole();
        player.TakeResults();
        Assert.Equal((1, 1), Regions(game));

        game.Use("Skip pve open time");
        // Skipping the wait opens the second region but does not win it, so only the first number
        // grows.
        Assert.Equal((2, 1), Regions(game));
        game.Use("Set pve progress", "4");
        Assert.Equal(4, Regions(game).Held);
        game.Use("Open all pve regions");
        // Opening the regions leaves the progress alone: four are still held.
        Assert.Equal((player.Pve.GetAllRegions().Count(), 4), Regions(game));
        game.Use("Reset PvE");
        // The reset goes back to the state of a new player, with one region open and none held.
        Assert.Equal((1, 0), Regions(game));
    }

    [Fact]
    public void The_server_tells_where_things_are_and_ends_a_match_on_demand()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        game.Develop();
        player.Start();
        var server = game.Get<QvCommandServer>();
        var nexus = player.Siege.Player.Nexus;

        var place = game.Await(server.SendCommandAndWait<OnDebugEntityPositionCommand>(new DebugGetPosCommand { entityId = nexus.EntityId }, default));
        var fog = game.Await(server.SendCommandAndWait<DebugGetFogCommand, OnDebugGetFogCommand>(default));
        Assert.Equal(nexus.PhysicPosition, place!.Position);
        // The tiles in the answer are the uncovered ones: the player's nexus stands on one, and
        // the client sees each of them.
        Assert.Contains(nexus.Middle, fog!.GetTiles());
        Assert.All(fog.GetTiles(), cell => Assert.True(TheGame.GetClass<MapController>().IsVisible(cell)));

        server.SendCommandAndForget<DebugForceFinishPvpMatch>();
        game.Run(.2);
        // The server has let go of the match, not merely marked it as over, so the player is free
        // for another.
        Assert.Null(game.Server!.Get<Matches>().Of(game.Self()));
    }

    /// <summary>
    /// Refused are a count of 0 or too large a one, names that do not exist or may not be given,
    /// and a type that is no reward to hand out, such as the rating.
    /// </summary>
    [Theory]
    [InlineData(RewardTypeEnum.Currency, "soft", 0), InlineData(RewardTypeEnum.Currency, "soft", 1_000_001)]
    [InlineData(RewardTypeEnum.Currency, "Unknown", 1), InlineData(RewardTypeEnum.CardExp, "joker", 1)]
    [InlineData(RewardTypeEnum.Chest, "chest_oak", 11), InlineData(RewardTypeEnum.Chest, "crate", 1), InlineData(RewardTypeEnum.Rating, "", 1)]
    public void One_bad_reward_costs_the_whole_command(RewardTypeEnum type, string item, int count)
    {
        using var server = new ServerAlone("2026-01-01 12:00");
        server.Get<DeveloperMode>().IsOn = true;
        var guest = server.LogIn(1001);
        var gems = new ItemData(CurrencyTypeEnum.Hard, 5);

        // The good gems come first in the list, so a command that was applied item by item would
        // already have paid them when it met the bad one.
        Assert.False(guest.Commits(new DebugApplyRewardsCommand([gems, new(type, count) { item = item }])));
        Assert.True(guest.Commits(new DebugApplyRewardsCommand(gems)));
        // The 30 of a new player and 5 from the second command. Had the refused one paid its gems,
        // this would be 40.
        Assert.Equal(35, server.Get<WalletStore>().Count(1001, CurrencyTypeEnum.Hard));
    }

    [Fact]
    public void A_siege_that_was_cheated_in_runs_out_when_it_is_left()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        game.Develop();
        player.Start();
        game.Use("Set Own Mana", "10");
        game.CloseConsole();
        player.Leave();
        // The siege can still be found by its key after the player has left, but no time remains
        // to go back to it.
        Assert.NotEqual("", player.Pve.GetExistsMatchKey());
        Assert.Equal(0, player.Pve.GetExistsMatchTimeLeft());

        game.Use("Get pve reward");
        // Taking the reward closes the siege, and only then is the key gone.
        Assert.Equal("", player.Pve.GetExistsMatchKey());
    }

    [Fact]
    public void A_guild_match_is_offered_withdrawn_and_joined()
    {
        using var table = new GuildTable();
        var game = table.Game;
        game.Develop();
        var mate = table.JoinGuildOf("Ann");
        game.Use("Create match");
        game.Run(1);
        Assert.True(game.Get<GlobalStateController>().IsFindingGuildMatch);
        game.Use("Cancel match");
        Assert.True(game.Get<GlobalStateController>().IsInMainMenu);

        // Now the guild mate makes the offer and the player accepts it, so both directions are
        // covered.
        mate.Ask(new GuildCreateMatchCommand());
        game.Run(.5);
        game.Use("Join match");
        mate.Follow();
        // Read through the mate's id, so it shows that the two ended up in a guild match and not
        // just that the player left the menu.
        Assert.Equal(GameModeEnum.Guild, game.Server!.Get<Matches>().Of(mate.Id)?.Plan.Mode);
    }

    [Fact]
    public void Without_a_guild_the_wait_for_its_match_ends_also_behind_the_console()
    {
        using var game = Enter();
        game.ExpectErrors("The player is in no guild");
        // With a round trip of one second the refusal comes only after the console is closed, so
        // the waiting state can be seen first and must then end by itself.
        game.RoundTrip = 1;
        game.Use("Create match");
        game.CloseConsole();
        Assert.True(game.Get<GlobalStateController>().IsFindingGuildMatch);
        game.Run(1);
        Assert.True(game.Get<GlobalStateController>().IsInMainMenu);
    }

    HeadlessGame Enter() => SignedIn.EnterMenu(folder, isDeveloper: true);

    static void StartMatch(HeadlessGame game)
    {
        game.Click("startButton");
        // Long enough for the search, the loading and the start, so the callers find a running
        // battle.
        game.Run(18);
    }

    /// <summary>
    /// Counts on the server's side, so the survival test sees what was really stored and not what
    /// the client shows.
    /// </summary>
    static (int Open, int Held) Regions(HeadlessGame game)
    {
        var all = game.Server!.Get<RegionStore>().All(game.Self());
        return (all.Count(region => region.IsOpen), all.Count(region => region.Best.IsHeld));
    }
}
