/*
 * Checks how the data of maps and biomes becomes what the client uses. Publish writes a JSON list
 * to the place from which the game's services read, so it has to run before LoadService; the tests
 * then ask the services, or look at the scene, for what came out. The copy test needs no game and
 * works on a MapData alone.
 */
using Engine;
using Game.Scenes;
using Halden.Art;
using Halden.Art.Field;
using Halden.Combat.Biomes;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Views;
using Halden.Data;
using Halden.Data.Sync;
using Newtonsoft.Json;
using Quillfen.Stratum.Logging;

namespace Tests;

public class MapTests
{
    [Fact]
    public void Maps_know_their_mode_and_their_camps()
    {
        using var game = new HeadlessGame();
        game.ExpectErrors("has an empty camp", "There are two maps");
        Publish(game.App.Scope, "maps", """
            {"a": {"map_id": "brook", "is_pvp": true},
             "b": {"map_id": "moor", "camps": [[12, 40], [], [7]]},
             "c": {"map_id": "brook"}}
            """);
        var maps = game.App.Scope.Get<MapService>();
        var complaints = new List<string>();
        void Hear(string text, string trace, ConsoleLineKind kind) => complaints.Add(text);

        game.Await(maps.LoadService(default));
        EngineConsole.Received += Hear;
        // Only the second load is listened to. Its complaints come once each, so loading again
        // does not take the maps of the first load for doubles.
        game.Await(maps.LoadService(default));
        EngineConsole.Received -= Hear;
        Assert.Equal(["Map 'moor' has an empty camp", "There are two maps 'brook'"], complaints);
        var loaded = maps.GetMapIds().Select(map => (map, maps.GetMapGameMode(map), maps.GetCampsNum(map)));
        // Of the two entries for brook the first counts, the one with is_pvp. The empty camp of
        // moor is left out, so 2 remain, and each gives its first tile below.
        Assert.Equal([("brook", GameModeEnum.Default, 0), ("moor", GameModeEnum.PvE, 2)], loaded);
        Assert.Equal([12, 7], maps.GetCampsTiles("moor"));
        Assert.Equal((GameModeEnum.Unknown, 0), (maps.GetMapGameMode("moon"), maps.GetCampsNum("moon")));
    }

    [Fact]
    public void A_copy_of_a_map_says_the_same_and_has_cells_of_its_own()
    {
        var map = new MapData(Arena.Cards.Map("brook")) { Seed = 7, Camps = [[3, 4]], FactionReverse = new() { ["1"] = true } };
        var copy = map.Clone();
        Assert.Equal(JsonConvert.SerializeObject(map), JsonConvert.SerializeObject(copy));

        // Emptying the arrays of the copy must leave the map alone; if the two shared an array,
        // the values below would be gone. The cast to Array[] lets arrays of different element
        // types stand in one list.
        foreach (var array in (Array[])[copy.Turf, copy.Entities, copy.TurfIds, copy.EntityIds]) Array.Clear(array);
        Assert.Equal((1, 1, "grass", true), (map.Turf[0], map.Entities[4], map.TurfIds[0].Id, map.EntityIds[0].IsNexus));
    }

    /// <summary>
    /// Ground and towers that a biome does not name keep their usual look. An unknown biome is replaced by the forest.
    /// </summary>
    [Fact]
    public void A_biome_has_its_own_ground_and_towers()
    {
        using var field = new ClientField();
        field.Game.ExpectErrors("active biome biome_moon");
        var biomes = field.Get<BiomeService>();
        IEntity archer = field.Tower("archer", 2, 3, PreparedMatch.Player);
        Publish(field.Scope, "biomes", """{"biome_forest": {}, "biome_marsh": {"client": {"turfs": {"grass": "water"}, "towers": {"archer": "cannon"}}}}""");
        field.Game.Await(biomes.LoadService(default));
        (Cover, Cover, Figure) Look()
        {
            // Turf counts from 1 into TurfIds, so 1 is grass and 2 is rock.
            field.Game.Await(new MapModel("strip").CreateMap(field.Get<MapTemplateFactory>(), new()
            {
                Size = new(2, 1, 0),
                TurfIds = [new() { Id = "grass" }, new() { Id = "rock" }],
                Turf = [1, 2],
                Entities = [0, 0],
            }));
            // Look is called twice and builds a landscape each time, so the last one is read.
            var ground = field.Get<Scenes>().Active!.GetBelow<Landscape>().Last().Terrain;
            return (ground[0, 0], ground[1, 0], field.Get<EntityViewFactory>().Spawn(archer, default).Figure);
        }

        biomes.SetActiveBiome("biome_marsh");
        field.Game.Await(field.Get<BiomeController>().InstantiateEnvironment(default)); // It has no water, which is no error.
        Assert.Equal((Cover.Water, Cover.Rock, Figures.Get("cannon")), Look());
        biomes.SetActiveBiome("biome_moon");
        Assert.Equal((Cover.Grass, Cover.Rock, Figures.Get("archer")), Look());
        Assert.Equal("biome_forest", biomes.GetActiveBiome().BiomeId);
    }

    static void Publish(Scope scope, string name, string json)
    {
        // The controller that the game uses tells the path. The folder is made first, since
        // WriteAllText does not create it.
        string path = scope.Get<StaticFileController>().GetPath("dict", $"{name}.json");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, json);
    }
}
