/*
 * Plays matches on the server's Battle and on a headless client side by side, and checks that the
 * client holds the same towers, ground and energy. A match goes round a loop: Battle.Step moves
 * the server on, Take empties the feed of one side, and FeedPlayback hands the messages to the
 * ClientField, which runs by the same step where time matters. Some tests join both sides so that
 * the server plays them, others place cards by hand. The last one plays the whole game through its
 * scenes instead.
 */
using System.Numerics;
using Game.Scenes;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Settings;
using Halden.Match.Commands;
using Server.Combat;
using Server.Combat.Bot;
using Server.Combat.Modes;

namespace Tests;

public class FightTests
{
    /// <summary>
    /// Two opponents fight to the end; at every moment the client must have the same towers and units in the same places.
    /// Only at the rim of a buff the two sides may see different units in it: those are apart until the client hears of them again.
    /// </summary>
    [Theory]
    [InlineData(4)]
    [InlineData(6)]
    public void The_client_follows_a_whole_match(int seed)
    {
        using var field = new ClientField("brook");
        string[] cards = [.. Arena.Cards.Cards.Select(card => card.Id)];
        // The seed sets both the decks and the battle, so a failing run can be repeated. The decks
        // are the front and the back 16 of the shuffled list; with fewer than 32 cards they share
        // some.
        new Random(seed).Shuffle(cards);
        var battle = new Battle(Arena.Cards, "brook", new() { matchDuration = 170, startDelay = 0, startMana = 10, maxMana = 10 }, seed,
            new(PreparedMatch.Player, cards[..16], 3, _ => 3), new(PreparedMatch.Enemy, cards[^16..], 3, _ => 3));
        foreach (var side in battle.Sides) battle.Join(side, Strength.Master);
        var view = battle.OpenFeed(battle.Sides[0]);
        var news = new FeedPlayback(field.Scope);
        news.SpawnStartTowers(battle, view);
        int together = 0, apart = 0;
        HashSet<(PlayerId, int)> disputed = [];

        while (battle.Result == null)
        {
            battle.Step();
            foreach (var message in view.Take()) news.Deliver(message);
            field.Run(BattleRules.Step);

            // Each piece of the server takes its entry out of this dictionary. A missing entry
            // means that the client lacks something, and an entry left at the end that it shows
            // something the server does not have.
            var shown = field.Get<EntityService>().GetEntities(true).Where(entity => entity is not Spell).ToDictionary(entity => entity.EntityId);
            foreach (var piece in battle.Sides.SelectMany(side => side.Entities).Concat(battle.NeutralTowers))
            {
                Assert.True(shown.Remove(piece.EntityId, out var entity), $"{piece} is missing");
                Assert.Equal(piece.PlayerId, entity.PlayerId);
                Assert.True(piece is BattlePawn || piece.IsActive == entity.IsActive, $"{piece}: {entity.IsActive}");
                Assert.Equal(piece.Health, entity.GetModuleComponent<IVictim>()?.Health ?? piece.Health, 1f);
                // Places are counted, so a unit may be off for a moment without failing the test.
                // The limit at the end divides whole numbers: 10,000 matches allow 50 that are .3
                // or more apart, and fewer than 200 allow none.
                if (Vector2.Distance(piece.Position, entity.Position) < .3f) together++;
                else apart++;
            }
            Assert.Empty(shown);
            var disputedBefore = disputed;
            // One step of difference is allowed: the test fails only if the same player and cell
            // are disputed in two steps running.
            disputed = FindDisputedGround(battle, view, field);
            Assert.Empty(disputed.Intersect(disputedBefore)); // A spell works a step later on the server, also one that closes the ground.
            AssertSameWells(battle, field);
        }
        Assert.InRange(apart, 0, together / 200);
    }

    /// <summary>The cells on which a player may build by the word of the server alone, or of the client alone.</summary>
    static HashSet<(PlayerId, int)> FindDisputedGround(Battle battle, PlayerFeed feed, ClientField field)
    {
        var grid = battle.Field.Grid;
        var disputed = new HashSet<(PlayerId, int)>();
        foreach (var player in battle.Sides.Select(side => side.Player))
        {
            var cells = Enumerable.Range(0, grid.Width * grid.Height).Select(grid.GetPosition);
            // feed.Index gives the cell's number as the client counts it, so that it can be
            // compared with Map.GetIndex.
            disputed.UnionWith(cells.Where(cell => battle.Field.Areas.IsBuildArea(player, cell)).Select(cell => (player, feed.Index(cell))));
            // The player is part of each entry, so the difference taken for one leaves the other's
            // entries alone. If the server opens cells 5 and 6 and the client 6 and 7, then 5 and
            // 7 remain.
            disputed.SymmetricExceptWith(field.Get<MapController>().GetBuildArea(player).Select(cell => (player, Map.GetIndex(cell))));
        }
        return disputed;
    }

    /// <summary>Both know what is left in each well, whoever has drawn from it.</summary>
    static void AssertSameWells(Battle battle, ClientField field)
    {
        foreach (var well in battle.NeutralTowers)
        {
            if (well.Stats.ManaSource is not { } source) continue;
            var shown = field.Get<EntityService>().GetEntity(well.EntityId)!.GetModuleComponent<ManaModule>()!;
            // The server counts what was given and the client what remains: 10 less 3 given must
            // show 7.
            Assert.Equal(source.MaxAmount - well.ManaGiven, shown.GetRemain());
        }
    }

    /// <summary>The server's players choose the places; the client sits at either end of the map.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Wide_towers_stand_on_the_same_cells_for_both_players(int seat)
    {
        using var field = new ClientField("brook");
        field.Publish("towers", OddTowers.Json);
        Contender[] players = [Arena.Player(PreparedMatch.Player, "brick_wall"), Arena.Player(PreparedMatch.Enemy, "brick_wall")];
        var settings = new MatchSettingsData { matchDuration = 20, startDelay = 0, startMana = 10, maxMana = 10 };
        // The contender players[0] goes first for seat 0 and second for seat 1, and the feed is
        // opened for the side of the same number.
        var battle = new Battle(new(new OddTowers()), "brook", settings, 1, players[seat], players[1 - seat]);
        foreach (var side in battle.Sides) battle.Join(side, Strength.Master);
        var feed = battle.OpenFeed(battle.Sides[seat]);
        var playback = new FeedPlayback(field.Scope);
        playback.SpawnStartTowers(battle, feed);

        while (battle.Result == null)
        {
            battle.Step();
            foreach (var message in feed.Take()) playback.Deliver(message);
        }

        // Each side must own a tower of four cells, or the comparison below would say nothing
        // about wide ones.
        Assert.All(battle.Sides, side => Assert.Contains(side.Towers, tower => tower.Cells.Length == 4));
        foreach (var tower in battle.Towers)
        {
            var shown = field.Get<EntityService>().GetEntity(tower.EntityId)!.GetPositions();
            Assert.Equal(tower.Cells.Select(feed.Index).Order(), shown.Select(Map.GetIndex).Order());
        }
    }

    /// <summary>Nobody tells the client who holds the well: it must come to the same answer as the server.</summary>
    [Theory]
    [InlineData("holder", "near")]
    [InlineData("holder", "other")]
    [InlineData("feeder", "holder")]
    public void No_tower_lives_on_energy_that_it_passes_on_itself(string fallen, string holder)
    {
        using var field = new ClientField("brook");
        field.Publish("towers", OddTowers.Json);
        var settings = new MatchSettingsData { matchDuration = 170, startDelay = 0, startMana = 10, maxMana = 10 };
        var battle = new Battle(new(new OddTowers()), "brook", settings, 1,
            Arena.Player(PreparedMatch.Player, "relay"), Arena.Player(PreparedMatch.Enemy, "relay"));
        var feed = battle.OpenFeed(battle.Sides[0]);
        var playback = new FeedPlayback(field.Scope);
        playback.SpawnStartTowers(battle, feed);
        var well = battle.NeutralTowers.Single();
        var towers = new Dictionary<string, BattleTower> { ["nexus"] = battle.Sides[0].Nexus, ["well"] = well };
        void Run(double seconds)
        {
            // News is delivered before the battle steps, so what the last step sends waits in the
            // feed for the next Run.
            for (int step = 0; step < seconds / BattleRules.Step; step++)
            {
                // The capture of the well is held back from the client, which has to work out the
                // new holder by itself. Captures of other entities go through.
                var news = feed.Take().Where(message => message is not OnEntityCaptureCommand capture || capture.entityId != well.EntityId);
                foreach (var message in news) playback.Deliver(message);
                field.Run(BattleRules.Step);
                battle.Step();
            }
        }
        void Build(string name, int x, int y, string parent)
        {
            var cell = new MapCell(well.Middle.X + x, well.Middle.Y + y);
            battle.CardPlay.Place(battle.Sides[0], battle.Content.Stats("relay", 1), cell, towers[parent]);
            towers[name] = battle.Field.TowerAt(cell)!;
            while (!towers[name].IsActive) Run(1);
        }

        // The well is fed by nexus, feeder and holder, and passes energy on to far, from which
        // near is built back beside the well. So near could hold the well while living on it,
        // which is the loop in question.
        Build("feeder", -1, -2, "nexus");
        Build("holder", 0, -1, "feeder");
        if (holder == "other") Build("other", -1, -1, "nexus");
        Build("far", 2, 1, "well");
        Build("near", 1, 0, "far");
        // If the holder falls, the well goes to other where that was built, and else to near. If
        // the feeder falls, the holder keeps the well without a supply of its own, and near is cut
        // off.
        battle.HealthRules.Kill(towers[fallen], null);
        Run(.5);

        Assert.Equal(towers[holder], well.Parent);
        Assert.Equal(towers[holder].EntityId, field.Get<EntityService>().GetEntity(well.EntityId)!.ParentId);
        Assert.Equal(fallen == "feeder", towers["near"].IsCutOff);
        Assert.All(battle.Towers, tower =>
            Assert.Equal(tower.IsValidNode, field.Get<EntityService>().GetEntity(tower.EntityId)!.GetModuleComponent<IEnergyNode>()!.IsValidNode));
    }

    /// <summary>Who could build there would have his card refused: no tower around it has energy.</summary>
    [Fact]
    public void A_spring_opens_no_ground_while_the_tower_that_holds_it_is_cut_off()
    {
        using var field = new ClientField("survival_1");
        var siege = new SiegePlan("survival_1", 300, EnemyLevel: 1, ["archer", "archer", "archer"])
            .Begin(Arena.Cards, 1, Arena.Player(PreparedMatch.Player, "relay"));
        var battle = siege.Battle;
        var feed = battle.OpenFeed(siege.Player);
        var playback = new FeedPlayback(field.Scope);
        playback.SpawnStartTowers(battle, feed);
        var spring = battle.Field.TowerAt(new(20, 13))!;
        foreach (var tower in siege.Enemy.Towers.ToArray()) battle.HealthRules.Kill(tower, null);
        Run(battle.Settings.startDelay);

        var feeder = Build(siege.Player.Nexus, new(0, -2));
        var holder = Build(feeder, new(0, -1));
        Assert.True(IsOpen());
        battle.HealthRules.Kill(feeder, null);
        Run(.2);
        Assert.True(holder.IsCutOff);
        Assert.False(IsOpen());
        var heir = Build(siege.Player.Nexus, new(1, 0));
        // The heir stands beside the spring and is fed by the nexus, yet the spring stays with the
        // cut-off holder until RunDown has passed. Only then does it change its parent and open
        // the ground again.
        Assert.Equal((holder, false), (spring.Parent, IsOpen()));
        Run(BattleRules.RunDown);
        Assert.Equal((heir, true), (spring.Parent, IsOpen()));

        BattleTower Build(BattleTower parent, MapCell place)
        {
            var cell = new MapCell(spring.Middle.X + place.X, spring.Middle.Y + place.Y);
            battle.CardPlay.Place(siege.Player, Arena.Cards.Stats("brick_wall", 1), cell, parent);
            var tower = battle.Field.TowerAt(cell)!;
            while (!tower.IsActive) Run(.1);
            Run(.2);
            return tower;
        }
        void Run(double seconds)
        {
            // Ends by the battle's own clock and not by a count of steps. The client runs last, so
            // after each round it has caught up with the server.
            for (double end = battle.Now + seconds; !battle.IsDue(end);)
            {
                battle.Step();
                foreach (var message in feed.Take()) playback.Deliver(message);
                field.Run(BattleRules.Step);
            }
        }
        // The far side of the spring, which none of the towers opens by itself.
        bool IsOpen()
        {
            var cell = new MapCell(spring.Middle.X - 2, spring.Middle.Y + 2);
            bool isOpen = battle.Field.Areas.IsBuildArea(PreparedMatch.Player, cell);
            // Both sides are asked each time, so every use of IsOpen also checks that they agree.
            Assert.Equal(isOpen, field.Get<MapController>().IsBuildArea(PreparedMatch.Player, cell));
            return isOpen;
        }
    }

    [Fact]
    public void The_next_fight_finds_an_empty_field()
    {
        var folder = Directory.CreateTempSubdirectory("fight");
        using var game = new HeadlessGame(player: new(folder.FullName), server: folder.FullName) { OwnFolder = folder };
        game.App.Scenes.Replace("sheet").Add(new Battlefield { Seed = 3 });
        int Towers() => Helper.FindSceneObject("towers", create: true)!.Children.Count;
        void RunUntil(Func<bool> happened)
        {
            for (int second = 0; !happened(); second++)
            {
                // Gives up after 200 seconds of play, so a match that never gets there fails
                // instead of hanging.
                Assert.True(second < 200);
                game.Run(1);
            }
        }
        // The count must first rise above 15, or the second wait would be met at once by a field
        // that has not filled yet.
        RunUntil(() => Towers() > 15);
        RunUntil(() => Towers() < 8);
    }
}
