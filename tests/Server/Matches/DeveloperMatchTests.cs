/*
 * Tests the commands reserved for DeveloperMode: trainings on a board the client sends, direct
 * fights and the list of users online. Start switches the mode on in a fresh Joined game, and each
 * test then drives one or two Developer players, whose Ask tells whether the server committed a
 * command. Refusals are checked before the accepted request, because an accepted one puts the
 * player into a match. Server state is read straight from Matches wherever the messages do not
 * show it.
 */
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match.Commands;
using Halden.Match.Training;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Host;
using Server.Matches;

namespace Tests;

/// <summary>Trainings and direct fights, as the server sees them.</summary>
public class DeveloperMatchTests
{
    static Joined Start()
    {
        var game = new Joined();
        game.Server.Get<DeveloperMode>().IsOn = true;
        return game;
    }

    [Fact]
    public void A_board_that_no_client_could_have_built_is_refused()
    {
        using var game = Start();
        var player = new Developer(game, 1001);
        var brook = game.Server.Get<BattleContent>().Map("brook");
        // Entities holds for each cell the one-based place of its entity, so searching for 1 and 2
        // finds the cells of the first two entities of the map.
        int own = Array.IndexOf(brook.Entities, 1), other = Array.IndexOf(brook.Entities, 2), free = own + 3;
        (int, MapData.EntityInfo) nexus = Tower(own, "nexus", 1), enemyNexus = Tower(other, "nexus", 2, FactionEnum.Enemy);
        (int, MapData.EntityInfo)[][] nonsense =
        [
            [nexus],
            [nexus, enemyNexus, Tower(free, "gone", 3)],
            [nexus, enemyNexus, Tower(free, "fireball", 3)],
            [nexus, enemyNexus, Tower(free, "archer", 3, FactionEnum.Neutral)],
            [nexus, enemyNexus, Tower(free, "archer", 2)],
            [nexus, enemyNexus, Tower(own + 1, "archer", 3)],
            [nexus, enemyNexus, Tower(free, "archer", 3, parent: 2)],
            [nexus, enemyNexus, Tower(free, "archer", 3, parent: 3)],
        ];
        // Each board breaks one rule: a missing enemy nexus, an unknown or unfit card, a neutral
        // faction, a repeated id, a cell beside the nexus, or a parent that is the enemy's nexus
        // or the tower itself.
        Assert.All(nonsense, towers => Assert.False(player.Ask(Training(towers))));
        var cheater = new RawClient(game.Server);
        game.Server.Get<Sessions>().Open("cheater", new(1002));
        var command = game.Server.Get<DataParser>().SerializeNested(Training([nexus, enemyNexus]));
        // The null goes in after serializing, so that it reaches the server's own parsing as raw
        // JSON.
        command["map"]!["entity_ids"]![1] = null;
        Assert.Equal("rollback", cheater.Ask(cheater.Open("game", "cheater")!, "xserver.training_start", $"{command}"));
        game.Run(); // Fails when the server has rolled back for a failure of its own.
        Assert.False(player.Ask(new StartTrainingCommand { map = new(brook) { MapId = "nowhere" } }));
        // The same archer with a parent of its own side is accepted, which shows that the boards
        // above failed by their one flaw and not by the way they are built.
        Assert.True(player.Ask(Training([nexus, enemyNexus, Tower(free, "archer", 3, parent: 1)])));

        static (int, MapData.EntityInfo) Tower(int cell, string card, uint id, FactionEnum faction = FactionEnum.Player, uint parent = 0) =>
            (cell, new() { Id = new(card), EntityId = new(id), Faction = faction, ParentId = new(parent) });

        StartTrainingCommand Training((int Cell, MapData.EntityInfo Entity)[] towers)
        {
            int[] cells = new int[brook.Entities.Length];
            // A third tower on cell free writes cells[free] = 3 and stands at index 2 of
            // EntityIds; cells left at 0 are empty.
            foreach (var (place, tower) in towers.Index()) cells[tower.Cell] = place + 1;
            return new() { map = new(brook) { Entities = cells, EntityIds = [.. towers.Select(tower => tower.Entity)] } };
        }
    }

    [Fact]
    public void Two_who_are_online_fight_directly_for_nothing_and_neither_plays_the_others_cards()
    {
        using var game = Start();
        var player = new Developer(game, 1001);
        var other = new Developer(game, 1002);
        player.Send(new GetOnlineUsersCommand());
        Assert.Equal([1001, 1002], player.Last<OnDebugSyncOnlineUsersCommand>().data.Select(id => id.Value));
        Assert.False(player.Ask(new DebugForceStartBattle { mapId = "survival_1", opponents = [other.Id] }));
        Assert.False(player.Ask(new DebugForceStartBattle { mapId = "rockery", opponents = [1003] }));
        Assert.True(player.Ask(new DebugForceStartBattle { mapId = "rockery", opponents = [other.Id] }));

        Developer[] both = [player, other];
        // Both connect before either reports ready, in two separate loops, since a match starts
        // only when both are on the field.
        foreach (var one in both) one.Follow();
        foreach (var one in both) one.GetReady(one.Last<OnMatchCreatedCommand>().data.matchKey);
        game.Run(15);
        var match = game.Server.Get<Matches>().Of(other.Id)!;
        Assert.Equal(("rockery", false, true), (match.Plan.MapId, match.Plan.IsRated, match.Battle.PlayTime > 0));
        // The card is taken from the hand of side 1, the opponent's, so the refusal is about whose
        // card it is and not about an unknown one.
        Assert.False(player.Ask(new TrainingCastSpellCommand { sourceId = new(match.Battle.Sides[1].Hand.Cards.First()), position = 5 }));
    }

    [Fact]
    public void Without_an_opponent_the_server_fights_and_an_ordinary_server_refuses()
    {
        using var game = Start();
        var player = new Developer(game, 1001);
        var fight = new DebugForceStartBattle { mapId = "rockery" };
        // The mode is switched while the player stays connected: the same fight is refused and
        // then accepted without a new sign-in, so the server must look at the switch for each
        // request.
        game.Server.Get<DeveloperMode>().IsOn = false;
        Assert.False(player.Ask(fight));
        Assert.False(player.Ask(new GetOnlineUsersCommand()));
        game.Server.Get<DeveloperMode>().IsOn = true;
        Assert.True(player.Ask(fight));
        Assert.Equal(Constants.enemy, game.Server.Get<Matches>().Of(player.Id)!.Battle.Sides[1].Player);
    }

    sealed class Developer(Joined game, long id) : MatchPlayer(game, id)
    {
        /// <summary>
        /// The base constructor calls this before it signs in. Last finds only messages with a
        /// handler here or in the base, and throws when none was heard.
        /// </summary>
        protected override void HearMore()
        {
            Hear<OnTrainingStartCommand>();
            Hear<OnDebugSyncOnlineUsersCommand>();
        }
    }
}
