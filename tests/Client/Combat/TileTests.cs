using Engine;
using Halden.Art.Field;
using Halden.Combat.Biomes;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Tiles;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Tests;

public class TileTests
{
    [Fact]
    public void Obstacles_come_from_the_tiles_and_snow_from_the_biome()
    {
        using var field = new ClientField();
        field.Game.ExpectErrors("Tile 'lava' not found", "Tile with index 9 not found");
        field.Get<BiomeService>().SetActiveBiome("biome_winter");
        var map = new MapModel("strip");

        field.Game.Await(map.CreateMap(field.Get<MapTemplateFactory>(), new()
        {
            Size = new(5, 1, 0),
            TurfIds = [new() { Id = "grass", BlockTypes = MoveTypeEnum.All }, new() { Id = "rock" }, new() { Id = "lava" }],
            Turf = [1, 2, 3, 9, 0],
            Entities = new int[5],
        }));

        Assert.Equal([new Obstacle(new(1, 0), MoveTypeEnum.Ground, IsEntity: false)], map.Obstacles);
        Assert.Equal([new(0, 0), new(1, 0)], map.Turf.Select(turf => turf.Cell));
        Assert.Same(Season.Winter, map.Season);
    }

    /// <summary>The server goes by the map's block types, the client by the tile's.</summary>
    [Fact]
    public void Every_map_blocks_what_its_tiles_block_in_every_biome()
    {
        var turfs = Read<MapData>("maps").SelectMany(map => map.TurfIds).ToArray();
        foreach (var biome in Read<BiomeData>("biomes"))
            foreach (var turf in turfs)
            {
                var tile = Assert.IsAssignableFrom<IGameTile>(Tileset.Find(biome.turfs.GetValueOrDefault(turf.Id, turf.Id)));
                var blocked = (tile.GetDefinition() as ObstacleDef)?.BlockTypes ?? MoveTypeEnum.None;
                Assert.Equal((turf.Id, turf.BlockTypes), (turf.Id, blocked));
            }

        static IEnumerable<T> Read<T>(string file) where T : class, IData, new() =>
            JObject.Parse(Assets.Text($"data/{file}")!).PropertyValues()
                .Select(record => new DataParser().Parse<T>(record.ToString())!);
    }

    [Fact]
    public void A_random_tile_varies_from_cell_to_cell_and_never_on_one()
    {
        var tile = new GameRandomTile { DefaultSprite = Cover.Grass, Blueprints = [Plants.Pine, Plants.Rock] };
        var bare = new GameRandomTile { Sprites = [Cover.Grass, Cover.Path] };
        TileData[] Row(Tile tile) => [.. Enumerable.Range(0, 20).Select(x => tile.GetTileData(new(x, 3), new()))];

        Assert.Equal(Row(tile), Row(tile));
        Assert.Equal([new(Cover.Grass, Plants.Pine), new(Cover.Grass, Plants.Rock)], Row(tile).ToHashSet());
        Assert.Equal([new(Cover.Grass), new(Cover.Path)], Row(bare).ToHashSet());
    }

    [Fact]
    public void An_animated_tile_goes_round_its_sprites_on_the_map()
    {
        using var field = new ClientField();
        var tide = new AnimatedGameTile { Sprites = [Cover.Water, Cover.Path], SpritesPerSecond = 2 };
        var map = field.Await(field.Get<MapTemplateFactory>().Create());
        map.CreateMap(new() { Size = new(1, 1, 0), TurfIds = [new() { Id = "tide" }], Turf = [1] }, _ => tide);
        Cover After(double seconds)
        {
            field.Run(seconds);
            return map.Object.GetBelow<Landscape>().Single().Terrain[0, 0];
        }

        Assert.Equal([Cover.Water, Cover.Path, Cover.Water], [After(.3), After(.4), After(.5)]);
    }

    [Fact]
    public void A_rule_tile_takes_matching_and_overriding_tiles_for_itself()
    {
        var bridge = new GameTile();
        var path = new GameRuleTile
        {
            MatchTiles = [bridge],
            Rules = [new(new(Cover.Path, Turn: 90), (1, 0, TilingRule.This), (-1, 0, TilingRule.NotThis))],
        };
        float Turn(Tile right)
        {
            var layer = new TileLayer();
            layer.SetTile(new(0, 0), path);
            layer.SetTile(new(1, 0), right);
            return layer.GetTileData(new(0, 0))!.Value.Turn;
        }

        Assert.Equal([90, 90, 90, 0], [Turn(path), Turn(bridge), Turn(new RuleOverrideTile(path)), Turn(new GameTile())]);
    }
}
