/*
 * Checks rules of a match on the client alone: hand and deck, clock, opponent's data, saved units,
 * camera, order of towers, end of the match and rewards. Most tests sign in, open the game scene
 * and set up a match by hand, so no combat server moves anything in between. They then call the
 * client's services directly or feed them commands as if a server had sent them. Some need no
 * match at all and test a single function or the parsing of data.
 */
using Engine;
using Game.Scenes;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Match.Input;
using Halden.Match.Starts;
using Halden.Match.States;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Server.Host;

namespace Tests;

/// <summary>What holds within a match, without a combat server.</summary>
public sealed class MatchRulesTests : IDisposable
{
    /// <summary>
    /// The signed-in player. The same id fills the match data and finds the client on the server,
    /// so the two must agree.
    /// </summary>
    const long player = 1001;
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("rules");

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// Opens the game scene directly, past menu and search. There is no match in it until Begin has
    /// been called.
    /// </summary>
    HeadlessGame Enter()
    {
        var game = SignedIn.Enter(folder.FullName, player);
        game.App.Scenes.Replace("game");
        return game;
    }

    /// <summary>
    /// Does by hand what joining a match would do. Mode and info come first because the current
    /// game is read from them, the map is prepared before the two events reach their listeners, and
    /// the game is marked valid last. An empty deck is allowed.
    /// </summary>
    static void Begin(params string[] deck)
    {
        var match = TheGame.GetClass<GameService>();
        match.SetGameMode(GameModeEnum.DebugRoom);
        match.SetGameInfo(new()
        {
            PlayerId = player,
            PlayerIds = [player, Constants.enemy, Constants.noPlayer],
            StartMatchDelay = 5,
            Level = new(new("brook")),
        });
        match.SetCustomDeck([.. deck.Select(card => new CardId(card))], default);
        var model = match.CurrentGame!;
        TheGame.GetClass<MapController>().Reinitialize(model.PlayerIds, model.Level!.Map.Bounds);
        TheGame.GetClass<EventDispatcher>().Trigger(new OnGameInit(model.Level!, player, model.PlayerIds));
        TheGame.GetClass<EventDispatcher>().Trigger(new OnGameInitialized(model.Level!, player, model.PlayerIds));
        model.IsValid = true;
    }

    [Fact]
    public void A_played_card_comes_back_last_and_no_card_is_twice_in_the_hand()
    {
        using var game = Enter();
        Begin("archer", "archer", "cannon", "drum", "relay", "mage", "bolt");
        var cards = TheGame.GetClass<GameDeckController>();
        string Hand() => string.Join(' ', Enumerable.Range(0, 4).Select(slot => cards.PeekFromHand(player, false, slot)?.Id.Value ?? "-"));
        // Plays a card the way a match does. The next card is drawn before the played one goes
        // back to the end of the deck, and it takes the place that has become empty.
        void Play(int slot)
        {
            cards.SelectSlot(player, slot);
            var card = cards.TakeSelectedCard(player);
            var next = cards.TakeFromDeck(player, 0);
            cards.AddToDeck(player, card);
            cards.AddToHand(player, next);
        }

        // The second archer is passed over and waits at the front of the deck: archer, mage, bolt.
        // Playing the cannon therefore draws the mage, since an archer is still in the hand.
        Assert.Equal("archer cannon drum relay", Hand());
        Play(1);
        Assert.Equal("archer mage drum relay", Hand());
        Play(0);
        // The second archer may come now.
        Assert.Equal("archer mage drum relay", Hand());
        // The deck is now bolt, cannon, archer. The relay gives way to the bolt and the drum to
        // the cannon. For the mage the archer would be next, but one is in the hand, so the relay
        // comes back.
        Play(3);
        Play(2);
        Play(1);
        Assert.Equal("archer relay cannon bolt", Hand());

        // Choosing the bonus card clears the chosen slot, which then reads -1. With a validator
        // that allows only the bolt, slot 0 with the archer is refused and nothing is chosen,
        // while slot 3 is accepted.
        cards.SelectBonusSlot(player, true);
        Assert.Equal((-1, true), (cards.GetSelectedSlotIndex(player), cards.IsBonusCardSelected(player)));
        TheGame.GetClass<GameController>().SetInputValidator((_, card, _) => card?.Id.Value == "bolt");
        cards.SelectSlot(player, 0);
        Assert.Equal(-1, cards.GetSelectedSlotIndex(player));
        cards.SelectSlot(player, 3);
        Assert.Equal(3, cards.GetSelectedSlotIndex(player));
    }

    [Fact]
    public void The_clock_of_a_match_stands_while_it_is_paused()
    {
        using var game = Enter();
        Begin();
        var clock = TheGame.GetClass<GameController>();
        clock.ResetTimer(0);
        game.Run(3);
        // Three seconds have passed of a start delay of 5, so the time without the delay is 3 - 5
        // = -2, while the time left has already shrunk by 3.
        Assert.Equal(-2, clock.GetGameTime(noStartDelay: true), .2);
        Assert.Equal(clock.GetRoundTime(false) - 3, clock.GetTimeLeft(), .2);
        clock.SetTimerPause(true, isLocal: true);
        game.Run(10);
        clock.SetTimerPause(false, isLocal: true);
        game.Run(1);
        // 3 seconds before the pause and 1 after it make 4; the 10 in between do not count.
        Assert.Equal(4, clock.GetGameTime(false), .2);
        // One second is left and two go by, yet the time left stops at 0 and does not become
        // negative. Without a limit it is the largest float.
        clock.ForceSetMatchTime(1);
        game.Run(2);
        Assert.Equal(0, clock.GetTimeLeft());
        clock.SetTimeLimit(false);
        Assert.Equal(float.MaxValue, clock.GetTimeLeft());
    }

    /// <summary>
    /// The found opponent's name and rating are shown in default and guild matches. Practice and
    /// PvE ignore them and give a name of their own and a rating of 0.
    /// </summary>
    [Theory]
    [InlineData(GameModeEnum.Default, "Oswin", 70)]
    [InlineData(GameModeEnum.Guild, "Oswin", 70)]
    [InlineData(GameModeEnum.Practice, "Coach", 0)]
    [InlineData(GameModeEnum.PvE, "<unknown>", 0)]
    public void The_opponent_is_shown_as_the_kind_of_match_wants(GameModeEnum mode, string name, int rating)
    {
        using var game = Enter();
        var match = TheGame.GetClass<GameService>();
        match.SetGameMode(mode);
        match.SetMatchMakingInfo(new(new OnFindEnemyCommand { data = new() { team = [new() { nickname = "Oswin", rating = 70, userId = 1 }] } }));
        match.SetGameInfo(new() { PlayerId = player, PlayerIds = [player, Constants.enemy] });
        Assert.Equal((name, rating, -1), (match.GetEnemy().Nickname, match.GetEnemy().Rating, match.GetEnemy().MobCapacity));
    }

    [Fact]
    public void Only_the_players_own_request_for_a_tower_speaks_of_a_bonus_card()
    {
        // Gives the names in the payload as they are written, in order. Payloads are left empty,
        // so the names must appear even where no value was set.
        static IEnumerable<string> Keys(BuildTowerCommand request) =>
            new DataParser().SerializeToJObject(request)["payload"]!.Children<JProperty>().Select(key => key.Name);
        Assert.Equal(["random", "delta", "current_mana", "use_bonus_card"], Keys(new CreateEntityCommand { payload = new() }));
        Assert.Equal(["random", "delta", "current_mana"], Keys(new CreateEnemyEntityCommand { payload = new() }));
    }

    [Fact]
    public void A_saved_unit_is_read_from_its_modules()
    {
        // The unit's own health of 9 gives way to the 0 of its victim module, yet it stays alive
        // as the flag says. Node 1 counts from zero and is therefore [13, 0].
        var info = new DataParser().Parse<EntityInfo>("""
            {"uid": 5, "health": 9, "is_alive": true, "modules": {"victim": {"health": 0},
             "attack": {"attack_target": {"target_uid": 6}, "route": {"cur_node": 1, "nodes": [[12, 0], [13, 0]]}}}}
            """)!;
        Assert.Equal((0f, true, new EntityId(6)), (info.health, info.isAlive, info.AttackTargetId));
        Assert.Equal(13, info.NodeInfo!.nodes[info.NodeInfo.currentNode][0]);
    }

    [Theory, InlineData(.5f, 900), InlineData(.5625f, 900), InlineData(.6f, 1200), InlineData(2, null)]
    public void The_camera_takes_the_narrowest_place_that_is_wide_enough(float aspect, int? width)
    {
        // The widths to height are .75 and .5625, with the wider one listed first so that order
        // cannot give the answer. An aspect of exactly .5625 still fits the narrow one, .6 needs
        // the wide one, and 2 fits neither and gives null.
        AspectPosition[] positions = [new((1200, 1600), default), new((900, 1600), default)];
        Assert.Equal(width, AspectPosition.Choose(positions, aspect)?.ReferenceResolution.Width);
    }

    [Fact]
    public void Towers_are_built_after_those_that_feed_them()
    {
        static string Sort(params (uint Id, uint Parent)[] towers)
        {
            var infos = towers.Select(tower => new EntityInfo { entityId = new(tower.Id), parentId = new(tower.Parent) });
            return string.Join(' ', BattlefieldLoader.SortByParents(infos).Select(info => info.entityId));
        }
        // A chain given backwards is turned round. In the second case parent 9 is not in the list,
        // so tower 5 stays where it was; in the third, 2 and 3 feed each other and both are
        // dropped.
        Assert.Equal("1 2 3", Sort((3, 2), (2, 1), (1, 0)));
        Assert.Equal("5 1", Sort((5, 9), (1, 0)));
        Assert.Equal("1", Sort((2, 3), (1, 0), (3, 2)));
    }

    [Fact]
    public void A_unit_without_a_way_does_not_keep_the_others_from_theirs()
    {
        using var field = new ClientField();
        field.Game.ExpectErrors("Entity 9 not found", "path for entity 1 isn't valid");
        EntityInfo Unit(uint id) => new()
        {
            factionIndex = 1,
            entityId = new(id),
            sourceId = new("guard"),
            level = 1,
            health = 50,
            isAlive = true,
            subanchor = 12,
        };
        // The two bad routes, one for an entity that does not exist and one without nodes, stand
        // before the good one. Unit 2 moves only if the loader goes on after both.
        var start = new OnMatchStartCommand
        {
            opponents = [new() { id = PreparedMatch.Player }, new() { id = PreparedMatch.Enemy }],
            savedMatchData = new() { pawns = new() { [new(1)] = Unit(1), [new(2)] = Unit(2) } },
            routes = [new() { entityId = new(9), route = [12, 13] }, new() { entityId = new(1) }, new() { entityId = new(2), route = [12, 13] }],
        };
        field.Game.Await(field.Get<BattlefieldLoader>().Load(start));
        Assert.NotEqual(default, field.Get<EntityService>().GetEntity(new(2))!.GetModuleComponent<IMovable>()!.GetVelocity());
    }

    [Fact]
    public void A_match_ends_once_however_often_the_server_says_so()
    {
        using var game = Enter();
        Begin();
        TheGame.GetClass<GameService>().SetGameMode(GameModeEnum.PvE);
        TheGame.GetClass<GameService>().SetMatchMakingInfo(new());
        int ends = 0;
        TheGame.GetClass<EventDispatcher>().Subscribe<OnGameEnd>(() => ends++);
        var state = new GameState();
        // The state gets its services from the scope before it is entered, and it must be entered
        // before the commands come, as it is what turns them into the end of the match.
        game.App.Scope.Fill(state);
        state.Enter(null, []);
        TheGame.GetClass<QvCommandServer>().SimulateCommand(new OnPveMatchDestroyCommand { result = MatchResultEnum.Frozen });
        TheGame.GetClass<QvCommandServer>().SimulateCommand(new OnMatchFinishCommand());
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Rewards_wait_in_groups_until_somebody_shows_them()
    {
        using var game = Enter();
        var rewards = TheGame.GetClass<RewardsController>();
        ItemData Item(RewardTypeEnum type, string name) => new(type, 1) { item = name };
        void Give(params ItemData[] items)
        {
            // Goes through the server's connection to the client, so the items are there only
            // after the clock has run a little.
            var reward = new OnApplyRewardCommand { items = items };
            game.Server!.Get<Turns>().Run(() => game.Server!.Get<Clients>().Find(player)!.Send(reward));
        }
        string Pull() => rewards.PullRewards(out var items, out string? chest) ? $"{chest}: {string.Join(' ', items.Select(item => item.item))}" : "nothing";

        Give(
            Item(RewardTypeEnum.ChestStart, "oak"), Item(RewardTypeEnum.CardExp, "archer"), Item(RewardTypeEnum.ChestEnd, "oak"),
            Item(RewardTypeEnum.Currency, "soft"));
        Give(Item(RewardTypeEnum.ChestStart, "sun"));
        game.Run(.2);
        // Five items were sent, but the one that closes the chest is not counted. The loose
        // currency is pulled first, then each chest with its own contents; the sun chest is given
        // although its end never came.
        Assert.Equal(4, rewards.GetPoolRewards().Count());
        Assert.Equal([": soft", "oak: oak archer", "sun: sun", "nothing"], Enumerable.Range(0, 4).Select(_ => Pull()));

        // A restart forgets the chest that was being opened.
        TheGame.GetClass<EventDispatcher>().Trigger<OnRestart>();
        // The sun chest was never closed, so this item could be taken for part of it. The empty
        // chest name before the colon shows that it stands alone.
        Give(Item(RewardTypeEnum.Currency, "hard"));
        game.Run(.2);
        Assert.Equal(": hard", Pull());
    }
}
