/*
 * Plays whole matches through MatchPlayer clients against a server in the same process and checks
 * what the players hear and what PlayerStore keeps. Most tests begin with Meet, which pairs
 * players 1001 and 1002 and brings both to the ready state, and then let game time pass with Run.
 * The order is fixed: search, follow to the field, report ready, and wait out the countdown before
 * a card can be played. Where a result matters more than the fight, End closes the battle
 * directly; ComeBack takes a player who signs in anew back into his running match.
 */
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Content;
using Server.Host;
using Server.Matches;
using Server.Players;
using Server.Ports;

namespace Tests;

public class MatchTests
{
    [Fact]
    public void A_new_player_fights_the_server_and_the_match_counts_once()
    {
        using var game = new Joined();
        var player = new MatchPlayer(game, 1001);
        player.Find();
        // Nobody else is searching, so after these seconds the server itself takes the place of
        // the opponent.
        game.Run(4);
        var found = player.Last<OnFindEnemyCommand>();
        Assert.Equal((true, Constants.enemy), (found.HasBot, found.data.team[0].userId));
        Assert.EndsWith("(bot)", found.data.team[0].nickname);

        player.Follow();
        var start = player.Last<OnMatchStartCommand>();
        Assert.Equal((16, 3, 0), (start.deck.Length, start.entities.Length, start.inGameTime));
        Assert.Null(start.savedMatchData);
        Assert.Equal([player.Id, 1], start.opponents.Select(opponent => opponent.id.Value));
        Assert.Empty(player.Heard.OfType<OnServerReadyCommand>());
        player.GetReady(player.Last<OnMatchCreatedCommand>().data.matchKey);
        Assert.Equal(200, player.Last<OnUpdateRandomPoolCommand>().pool.Length);

        game.Run(16);
        Assert.NotEmpty(player.Heard.OfType<OnEntityCreatedCommand>());
        // Together with the 16 seconds above this is 181 seconds, enough for the match to run out
        // by itself whoever is ahead.
        game.Run(165);
        Type[] ending = [typeof(OnApplyRewardCommand), typeof(OnMatchFinishCommand), typeof(OnMatchDestroyCommand)];
        // Comparing the whole filtered list checks order and number at once: a second reward or a
        // finish after the destroy would fail here.
        Assert.Equal(ending, player.Heard.Select(message => message.GetType()).Where(ending.Contains));
        var finish = player.Last<OnMatchFinishCommand>();
        int change = player.Last<OnMatchDestroyCommand>().ratingDeltas[player.Id];
        var record = game.Server.Get<PlayerStore>().Get(player.Id);
        Assert.Equal(1, record.Wins + record.Losses + record.Draws);
        // The fight is not scripted, so any result is allowed, but all sources must agree on it:
        // winner id 1 stands for the server and 0 for a draw. The change equals the stored rating
        // because a new player starts from zero.
        Assert.Equal((record.Wins == 1 ? player.Id : record.Losses == 1 ? 1 : 0, record.Rating), (finish.winnerId.Value, change));
        Assert.Contains(player.Last<OnApplyRewardCommand>().items, item => item.type == RewardTypeEnum.PlayerExp);
    }

    /// <summary>
    /// Brings two players into a running match and checks on the way that the server waits for
    /// both: no start until the second has connected, no ready signal until the second has reported
    /// ready. The first to search gets Sides[0], on which End relies. On return the countdown is
    /// still running, so callers that play cards run some 8 seconds first.
    /// </summary>
    internal static (MatchPlayer First, MatchPlayer Second) Meet(Joined game)
    {
        MatchPlayer first = new(game, 1001), second = new(game, 1002);
        first.Find();
        second.Find();
        Assert.Equal((second.Id, false), (first.Last<OnFindEnemyCommand>().data.team[0].userId.Value, first.Last<OnFindEnemyCommand>().HasBot));
        first.Follow();
        Assert.Empty(first.Heard.OfType<OnMatchStartCommand>());
        second.Follow();
        first.GetReady(first.Last<OnMatchCreatedCommand>().data.matchKey);
        Assert.Empty(first.Heard.OfType<OnServerReadyCommand>());
        second.GetReady(second.Last<OnMatchCreatedCommand>().data.matchKey);
        Assert.Single(first.Heard.OfType<OnServerReadyCommand>());
        return (first, second);
    }

    /// <summary>
    /// The lower of the two ratings decides: 1000 against 100 leaves two arenas, and with 99 on
    /// either side only the first remains. The names are in alphabetical order because the
    /// SortedSet yields them so.
    /// </summary>
    [Theory]
    [InlineData(1000, 1000, "brook causeway orchard rockery")]
    [InlineData(1000, 100, "brook orchard")]
    [InlineData(99, 1000, "brook")]
    public void Matches_are_fought_in_all_arenas_that_both_players_have_reached(int rating, int otherRating, string arenas)
    {
        using var game = new Joined();
        MatchPlayer first = new(game, 1001), second = new(game, 1002);
        game.Server.Get<PlayerStore>().Rate(new(first.Id), rating);
        game.Server.Get<PlayerStore>().Rate(new(second.Id), otherRating);
        var seen = new SortedSet<string>();
        // The arena is drawn by chance. If four are equally likely, one given arena is missed in
        // all 50 rounds with a chance of .75^50, less than one in a million.
        for (int i = 0; i < 50; i++)
        {
            first.Find();
            second.Find();
            seen.Add(game.Server.Get<Matches>().Of(first.Id)!.Plan.MapId);
            // One player's cancelling must free both, as Find asserts in the next round that each
            // search is accepted.
            first.Send(new CancelFindMatchCommand());
        }
        Assert.Equal(arenas, string.Join(' ', seen));
    }

    [Fact]
    public void No_card_is_played_out_of_time_out_of_place_or_for_nothing()
    {
        using var game = new Joined();
        var (first, second) = Meet(game);
        // This is the live side of the running battle, not a message about it, so setting its mana
        // below changes the match itself.
        var side = game.Server.Get<Matches>().Of(first.Id)!.SeatOf(first.Id).Side;
        var cards = game.Server.Get<BattleContent>();
        // The tower comes from the hand actually dealt, so that a refusal cannot be due to a card
        // the player does not hold.
        var tower = new CardId(side.Hand.Cards.First(card => cards.Stats(card, 1).IsTower));
        CreateEntityCommand Build(int position) => new() { position = position, sourceId = tower, type = "tower" };
        const int lawn = 4 * 11 + 4;

        Assert.False(first.Ask(Build(lawn))); // The start is still being counted down.
        game.Run(8);
        // Each command departs from a valid one in its cell, card, type or payload, or is of a
        // kind that does not belong in this match. Cell 11 * 17 = 187 is tried beside the extreme
        // integers to catch a bounds check that is off by one.
        IData[] cheats =
        [
            Build(-1), Build(int.MinValue), Build(int.MaxValue), Build(11 * 17), Build(12 * 11 + 4),
            new CreateEntityCommand { position = lawn, type = "tower" },
            new CreateEntityCommand { position = lawn, sourceId = new("nexus"), type = "tower" },
            new CreateEntityCommand { position = lawn, sourceId = new("guard"), type = "pawn" },
            new CreateEntityCommand { position = lawn, sourceId = tower, payload = new() { useBonusCard = true } },
            new CreateEnemyEntityCommand { position = lawn, sourceId = tower },
            new CastSpellCommand { position = lawn, sourceId = tower },
            new TrainingCastSpellCommand { position = lawn, sourceId = new("bolt") },
            new DebugDestroyEntityCommand { entityId = side.Other.Nexus.EntityId },
            new StartPracticeCommand { usedDeck = "0" },
            new StartFindMatchCommand { usedDeck = "0" },
        ];
        Assert.All(cheats, cheat => Assert.False(first.Ask(cheat)));
        // A refused command must not reach the opponent either.
        Assert.Empty(second.Heard.OfType<OnEntityCreatedCommand>());

        side.Mana = 10;
        var free = Build(lawn);
        // The client claims to gain mana and to have 100. The server must commit the tower but
        // reckon for itself: 10 less the cost of the card, whatever the payload says.
        free.payload = new() { delta = -100, currentMana = 100 };
        Assert.True(first.Ask(free));
        Assert.Equal(10 - cards.Stats(tower.Value!, 1).Mana, first.Last<OnEntityCreatedCommand>().payload!.currentMana);
    }

    [Fact]
    public void Neither_one_player_nor_both_can_pause_their_match()
    {
        using var game = new Joined();
        var (first, second) = Meet(game);
        var battle = game.Server.Get<Matches>().Of(first.Id)!.Battle;
        // Nothing is undone between the rounds, so in the second one both players have asked for
        // the pause, and the clock must still advance by the full 2 seconds.
        foreach (var player in new[] { first, second })
        {
            player.Send(new PauseCommand());
            double before = battle.Now;
            game.Run(2);
            Assert.Equal(before + 2, battle.Now, .25);
        }
    }

    [Fact]
    public void Two_players_meet_and_who_leaves_has_lost()
    {
        using var game = new Joined();
        var (first, second) = Meet(game);
        var nexuses = first.Last<OnMatchStartCommand>().entities
            .Where(entity => entity.sourceId.Value == "nexus")
            .ToDictionary(entity => entity.factionIndex, entity => entity.anchor);
        // Faction indexes are relative to the receiver, while anchors are not: what the first
        // player is told about faction 1 is told to the second about faction 2, at the same place.
        Assert.Equal(nexuses[1], second.Last<OnMatchStartCommand>().entities.Single(entity => entity.factionIndex == 2).anchor);

        game.Run(8);
        var relay = new CreateEntityCommand { position = 4 * 11 + 4, sourceId = new("relay"), type = "tower" };
        // The first four cards of the deck are the opening hand, and the relay may or may not be
        // among them. The test therefore holds for either deal: the first attempt succeeds exactly
        // when the card is held, the second one never.
        bool held = first.Last<OnMatchStartCommand>().deck[..4].Select(card => card.Value).Contains("relay");
        Assert.Equal(held, first.Ask(relay));
        Assert.False(first.Ask(relay));
        Assert.False(first.Ask(new CastSpellCommand { position = -1, sourceId = new("bolt") }));
        Assert.Equal(held ? 1 : 0, second.Heard.OfType<OnEntityCreatedCommand>().Count());

        second.GiveUp();
        game.Run(1);
        // Leaving does not end the match at once. After one second the opponent is only shown as
        // absent; the finish comes within the next three.
        Assert.True(first.Last<OnOpponentChangeZombieStateCommand>().isZombie);
        Assert.Empty(first.Heard.OfType<OnMatchFinishCommand>());
        game.Run(3);
        foreach (var player in new[] { first, second })
        {
            Assert.Equal((first.Id, "left"), (player.Last<OnMatchFinishCommand>().winnerId.Value, player.Last<OnMatchFinishCommand>().reason));
            Assert.Equal([30, 0], new[] { first.Id, second.Id }.Select(id => player.Last<OnMatchDestroyCommand>().ratingDeltas[id]));
        }
        // Who has left hears the result but gets no reward, and is free to search again.
        Assert.Empty(second.Heard.OfType<OnApplyRewardCommand>());
        Assert.True(second.Ask(new StartFindMatchCommand { usedDeck = "0" }));
    }

    /// <param name="winner">1 or 2; 0 for a draw.</param>
    /// <param name="wins">Those before this match: every second one brings a chest.</param>
    [Theory]
    [InlineData(1, 2, "soft 80, exp 25")]
    [InlineData(1, 1, "soft 80, exp 25, chest_oak 1")]
    [InlineData(1, 3, "soft 80, exp 25, chest_jade 1")]
    [InlineData(1, 19, "soft 80, exp 25, chest_sun 1")]
    [InlineData(1, 21, "soft 80, exp 25, chest_oak 1")]
    [InlineData(0, 1, "soft 48, exp 18")]
    [InlineData(2, 1, "soft 32, exp 12")]
    public void A_match_pays_by_its_result(int winner, int wins, string pay)
    {
        using var game = new Joined();
        // Fixing the coins for a win makes the expected sums independent of the game's content: a
        // draw pays 48 of 80, a defeat 32.
        game.Server.Get<GameContent>().Rules.leagues[0].winCoins = 80;
        var (first, _) = Meet(game);
        // The count is set before the battle ends, since the chest depends on the total including
        // this win. With 1 before, it is the 2nd win and brings the first chest; with 3 the second
        // one; with 19 the tenth; with 21 the eleventh, which is the first kind again. With 2 it
        // is the 3rd win, an odd one, and brings none.
        game.Server.Get<PlayerStore>().Rate(first.Id, 0, wins);
        End(game, first, winner);
        // The bonus is left out because it is not part of the pay by result. Experience has no
        // item name, hence the substitute below.
        var items = first.Last<OnApplyRewardCommand>().items.Where(item => item.source != "match_reward_bonus");
        Assert.Equal(pay, string.Join(", ", items.Select(item => $"{item.item ?? "exp"} {item.count}")));
    }

    /// <summary>
    /// Covers both ways to have no chests: zero wins for a chest, and an empty list, which is what
    /// chests becomes when the second case leaves it out.
    /// </summary>
    [Theory]
    [InlineData(0, "chest_oak")]
    [InlineData(2)]
    public void A_win_counts_also_when_the_rules_have_no_chests(int winsForAChest, params string[] chests)
    {
        using var game = new Joined();
        var rules = game.Server.Get<GameContent>().Rules.match;
        (rules.winsForAChest, rules.chestsInTurn) = (winsForAChest, chests);
        var (first, _) = Meet(game);
        // With one win before, this is the second, so a chest would be due under the rule of two
        // if the list had any.
        game.Server.Get<PlayerStore>().Rate(first.Id, 0, wins: 1);
        End(game, first, winner: 1);
        Assert.Equal(2, game.Server.Get<PlayerStore>().Get(first.Id).Wins);
        Assert.DoesNotContain(first.Last<OnApplyRewardCommand>().items, item => item.type == RewardTypeEnum.Chest);
    }

    /// <summary>A better league in an earlier season protects nothing.</summary>
    [Fact]
    public void Nobody_falls_out_of_a_league_that_he_has_reached()
    {
        using var game = new Joined();
        var ratings = new List<int>();
        for (int winner = 1; winner <= 2; winner++)
        {
            var (first, second) = Meet(game);
            // Seeded only in the first round, as the second has to go on from the rating the first
            // one left. The win lifts 75 to 105; the defeat would then lead below 100, but stops
            // there. The best of 300 must not raise that floor or keep the player at 75 from
            // falling.
            if (winner == 1) foreach (var player in new[] { first, second }) game.Server.Get<PlayerStore>().Rate(player.Id, 75, best: 300);
            End(game, first, winner);
            ratings.Add(game.Server.Get<PlayerStore>().Get(first.Id).Rating);
        }
        Assert.Equal([105, 100], ratings);
    }

    /// <summary>
    /// Ends the battle with a chosen result instead of playing it out: 1 and 2 pick the side by
    /// index, 0 passes no winner. The time run afterwards lets the server store the result and send
    /// the closing messages, so callers can read both at once.
    /// </summary>
    static void End(Joined game, MatchPlayer player, int winner)
    {
        var battle = game.Server.Get<Matches>().Of(player.Id)!.Battle;
        battle.End(new(winner == 0 ? null : battle.Sides[winner - 1], BattleEnd.Time));
        game.Run(1.5);
    }

    [Theory]
    [InlineData(250, 600, 12)]
    [InlineData(250, 8, 0)]
    [InlineData(0, 600, 0)]
    public void A_win_brings_badges_if_the_PvP_shop_is_open_to_the_player_when_it_ends(int rating, int secondsLeft, int badges)
    {
        using var game = new Joined();
        // Moves the clock to the given number of seconds before the shop closes. With 8 left,
        // meeting and the 8 seconds played below already pass that moment, so the match begins in
        // time but ends too late. With 600 it ends well before.
        game.Pass(DateTimeOffset.Parse("2026-01-05T16:00:00Z").AddSeconds(-secondsLeft) - game.GetUtcNow());
        var (first, second) = Meet(game);
        game.Server.Get<PlayerStore>().Rate(new(first.Id), rating);
        game.Run(8);
        second.GiveUp();
        game.Run(4);

        var items = first.Heard.OfType<OnApplyRewardCommand>().SelectMany(batch => batch.items).ToArray();
        // Proves that rewards did arrive, so that zero badges means none were given and not that
        // nothing was heard.
        Assert.Contains(items, item => item.type == RewardTypeEnum.PlayerExp);
        Assert.Equal(badges, items.Where(item => item.currencyItem == CurrencyTypeEnum.PvpShop).Sum(item => item.count));
        Assert.Equal(badges > 0, items.Any(item => item.type == RewardTypeEnum.PvpShopExp));
    }

    [Fact]
    public void Who_starts_anew_comes_back_into_the_match()
    {
        using var game = new Joined();
        var (first, second) = Meet(game);
        game.Run(20);
        var again = new MatchPlayer(game, second.Id);
        // The server reminds a player of his running match when he signs in, and the key in that
        // message is the only thing the new client has to resume with.
        again.Send(new ResumePvPMatchCommand { matchKey = again.Last<OnSyncPvpCommand>().data!.matchKey });
        var match = again.Last<OnResumePvPMatchCommand>().data;
        Assert.Equal((first.Id, false), (match.opponent.id.Value, match.opponent.isBot));
        again.Connect(match.backend, match.matchKey);

        var start = again.Last<OnMatchStartCommand>();
        // The clock goes on while he is away but does not include the countdown, so it shows about
        // 13 and not the 20 seconds run.
        Assert.Equal(13, start.inGameTime, 2d);
        Assert.Equal(3, start.savedMatchData!.towers.Count);
        Assert.All(start.savedMatchData.towers.Values, tower => Assert.True(tower.isActive));
        var hand = first.Last<OnMatchStartCommand>().deck[..4];
        // The hand is tried card by card until one is accepted, since it depends on the deal which
        // of them can be built now. Contains stops at the first success, so just one is played.
        Assert.Contains(hand, card => first.Ask(new CreateEntityCommand { position = 4 * 11 + 4, sourceId = card, type = "tower" }));
        // What happens between connecting and reporting ready is held back and delivered after
        // GetReady, so nothing is lost while he loads. His opponent must not get a second ready
        // signal.
        Assert.Empty(again.Heard.OfType<OnEntityCreatedCommand>());
        again.GetReady(match.matchKey);
        Assert.Single(again.Heard.OfType<OnServerReadyCommand>());
        Assert.Single(first.Heard.OfType<OnServerReadyCommand>());
        Assert.NotEmpty(again.Heard.OfType<OnEntityCreatedCommand>());
        Assert.False(first.Last<OnOpponentChangeZombieStateCommand>().isZombie);
    }

    [Fact]
    public void Who_comes_back_sees_whether_his_opponent_is_there()
    {
        using var game = new Joined();
        var (first, second) = Meet(game);
        second.Quit();
        first = ComeBack(game, first.Id);
        Assert.True(first.Last<OnOpponentChangeZombieStateCommand>().isZombie);
        second = ComeBack(game, second.Id);
        Assert.False(first.Last<OnOpponentChangeZombieStateCommand>().isZombie);
        // The second player returns when the first is already there, so he must be told nothing
        // about an absence.
        Assert.Empty(second.Heard.OfType<OnOpponentChangeZombieStateCommand>());
    }

    /// <summary>
    /// Signs in as a new client and goes the whole way back: reminder, resume, connect, ready. It
    /// works only while the match is still running, as Last throws without a reminder. The returned
    /// player replaces the old one, whose Heard gets nothing from the new connection.
    /// </summary>
    static MatchPlayer ComeBack(Joined game, long id)
    {
        var again = new MatchPlayer(game, id);
        again.Send(new ResumePvPMatchCommand { matchKey = again.Last<OnSyncPvpCommand>().data!.matchKey });
        var match = again.Last<OnResumePvPMatchCommand>().data;
        again.Connect(match.backend, match.matchKey);
        again.GetReady(match.matchKey);
        return again;
    }

    [Fact]
    public void A_match_whose_players_do_not_come_is_called_off()
    {
        using var game = new Joined();
        MatchPlayer first = new(game, 1001), second = new(game, 1002);
        first.Find();
        second.Find();
        first.Follow();
        // The second player never follows. After a minute the match is called off for both, as a
        // cancelled search and not as a finished match, so no destroy message is sent.
        game.Run(61);
        Assert.Single(first.Heard.OfType<OnFindMatchCanceled>());
        Assert.Single(second.Heard.OfType<OnFindMatchCanceled>());
        Assert.Empty(first.Heard.OfType<OnMatchDestroyCommand>());
        Assert.True(first.Ask(new StartFindMatchCommand { usedDeck = "0" }));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_is_paired_with_a_searcher_who_is_gone(bool isKilled)
    {
        using var game = new Joined();
        MatchPlayer gone = new(game, 1001), next = new(game, 1002);
        gone.Find();
        // Vanish drops the socket without a goodbye, while Quit signs off. The searcher must leave
        // the queue in both cases, or the next player would be paired with him at once.
        if (isKilled) gone.Vanish();
        else gone.Quit();
        game.Run(.2);
        next.Find();
        game.Run(4);
        Assert.True(next.Last<OnFindEnemyCommand>().HasBot);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_new_sign_in_ends_a_practice_match_without_a_word(bool hasBegun)
    {
        using var game = new Joined();
        var killed = new MatchPlayer(game, 1001);
        killed.Send(new StartPracticeCommand { usedDeck = "0" });
        var match = killed.Last<OnPracticeStartCommand>().data;
        killed.Connect(match.backend, match.matchKey);
        if (hasBegun) killed.GetReady(match.matchKey);

        var again = new MatchPlayer(game, 1001);
        game.Run(1);
        // Not even a reminder to resume: unlike a duel, a practice match is dropped on the new
        // sign-in, whether or not it had begun, and the player can start another.
        Assert.Empty(again.Heard);
        Assert.True(again.Ask(new StartPracticeCommand { usedDeck = "0" }));
    }

    /// <summary>The other one still loads, and has to see on his field that he has won.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_leaves_a_friendly_battle_before_it_begins_is_free_for_another_match(bool restarts)
    {
        using var game = new Joined();
        MatchPlayer leaver = new(game, 1001), other = new(game, 1002);
        var contenders = game.Server.Get<Contenders>();
        // Neither player has searched, so the pair is made directly with the server's MatchMaker,
        // each with his last deck, within Turns.
        game.Server.Get<Turns>().Run(() =>
            game.Server.Get<MatchMaker>().Pair(GameModeEnum.Guild, contenders.WithLastDeck(leaver.Id), contenders.WithLastDeck(other.Id)));
        game.Run(.1);
        // Two ways to leave before the beginning: connect, quit and sign in anew, or just cancel.
        if (restarts)
        {
            leaver.Follow();
            leaver.Quit();
            leaver = new(game, leaver.Id);
        }
        else leaver.Send(new CancelFindMatchCommand());
        leaver.Send(new StartPracticeCommand { usedDeck = "0" });
        var practice = leaver.Last<OnPracticeStartCommand>().data;
        leaver.Connect(practice.backend, practice.matchKey);
        leaver.GetReady(practice.matchKey);

        other.Follow();
        other.GetReady(other.Last<OnMatchCreatedCommand>().data.matchKey);
        game.Run(2);
        Assert.Equal(other.Id, other.Last<OnMatchFinishCommand>().winnerId.Value);
        Assert.Empty(leaver.Heard.OfType<OnMatchFinishCommand>());
        // The end of the friendly battle must clear only that battle. If it removed whatever match
        // the leaver is in, his practice would be gone here.
        Assert.Equal(GameModeEnum.Practice, game.Server.Get<Matches>().Of(leaver.Id)?.Plan.Mode);
    }

    [Fact]
    public void The_server_stays_until_a_deserted_match_has_counted()
    {
        using var game = new Joined();
        var (first, second) = Meet(game);
        first.Quit();
        second.Quit();
        game.Run(1);
        ServeUntilLeft(game);
        Assert.Equal(1, game.Server.Get<PlayerStore>().Get(first.Id).Draws);
    }

    [Fact]
    public void Who_goes_away_while_he_leads_against_the_server_has_not_won()
    {
        using var game = new Joined();
        var player = new MatchPlayer(game, 1001);
        player.Find();
        game.Run(4);
        player.Follow();
        player.GetReady(player.Last<OnMatchCreatedCommand>().data.matchKey);
        // The nexus of the server's side loses a tenth of its health, so the player leads when he
        // quits. Though the match then runs to its end with that lead, it has to count as a
        // defeat.
        game.Server.Get<Matches>().Of(player.Id)!.Battle.Sides[1].Nexus.Health *= .9f;
        player.Quit();
        game.Run(180);

        var record = game.Server.Get<PlayerStore>().Get(player.Id);
        Assert.Equal((0, 1), (record.Wins, record.Losses));
    }

    /// <summary>The port's own thread steps the server meanwhile.</summary>
    static void ServeUntilLeft(Joined game) => Task.Run(async () =>
    {
        // Port 0 lets the system choose a free one, so that runs side by side do not collide.
        await using var port = await ServerPort.Open(game.Server, 0);
        var leaving = port.WaitUntilLeft(TimeSpan.Zero, isOutdated: () => false, default);
        // The delay has to win this race: with no time granted for waiting, the server still must
        // not be left while the match is undecided.
        Assert.NotSame(leaving, await Task.WhenAny(leaving, Task.Delay(300)));
        // Moves the game's clock only, and the port's thread then finds the deserted match
        // overdue. The limit in the next line is real time and turns a hang into a failure.
        game.Pass(TimeSpan.FromSeconds(31));
        await leaving.WaitAsync(TimeSpan.FromSeconds(30));
    }).Wait();

    [Fact]
    public void Practice_changes_nothing()
    {
        using var game = new Joined();
        var player = new MatchPlayer(game, 1001);
        player.Send(new StartPracticeCommand { usedDeck = "0" });
        var match = player.Last<OnPracticeStartCommand>().data;
        player.Connect(match.backend, match.matchKey);
        player.GetReady(match.matchKey);
        player.GiveUp();
        game.Run(1);
        // Giving up makes the server's side the winner, yet the rating change is zero, no reward
        // is sent and no defeat is recorded.
        Assert.Equal((1, 0), (player.Last<OnMatchFinishCommand>().winnerId.Value, player.Last<OnMatchDestroyCommand>().ratingDeltas[player.Id]));
        Assert.Empty(player.Heard.OfType<OnApplyRewardCommand>());
        Assert.Equal(0, game.Server.Get<PlayerStore>().Get(player.Id).Losses);
    }
}
