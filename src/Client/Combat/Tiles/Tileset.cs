using Halden.Art.Field;
using Halden.Combat.Modules;

namespace Halden.Combat.Tiles;

/// <summary>
/// The tiles that maps and biomes name: "grass", and the same under snow as "winter/grass".
/// A map's "block_types", by which the server goes, must say the same as the tile.
/// </summary>
public static class Tileset
{
    static readonly Dictionary<string, Tile> tiles =
        Make("", Season.Summer).Concat(Make("winter/", Season.Winter)).ToDictionary(tile => tile.Name);

    public static Tile? Find(string key) => tiles.GetValueOrDefault(key);

    static Tile[] Make(string folder, Season season)
    {
        var grass = new GameTile { Name = folder + "grass", Sprite = Cover.Grass, Season = season };
        return
        [
            grass,
            // Nothing is built on a way, yet it stops no walker.
            Obstacle("path", Cover.Path, MoveTypeEnum.Underground),
            Obstacle("bridge", Cover.Bridge, MoveTypeEnum.Underground),
            Obstacle("water", Cover.Water, MoveTypeEnum.Ground),
            Obstacle("tree", Cover.Tree, MoveTypeEnum.Ground),
            Obstacle("rock", Cover.Rock, MoveTypeEnum.Ground),
            Obstacle("mushroom", Cover.Mushroom, MoveTypeEnum.Ground),
        ];

        GameTile Obstacle(string name, Cover sprite, MoveTypeEnum blockTypes) => new()
        {
            Name = folder + name,
            Sprite = sprite,
            Season = season,
            TileDef = new ObstacleDef { Id = name, BlockTypes = blockTypes, GroundTile = grass },
        };
    }
}
