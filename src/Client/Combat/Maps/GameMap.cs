using Engine;
using Halden.App;
using Halden.Art.Field;
using Halden.Combat.Biomes;
using Halden.Combat.Modules;
using Halden.Match;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Maps;

/// <summary>Lays out the tiles of a map, as the active biome has them, and says what stands on its cells.</summary>
[Template("map_template")]
public sealed class GameMap : Component
{
    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;

    public MapGrid Grid { get; private set; } = null!;
    public Season Season { get; private set; } = Season.Summer;
    public List<EntityTileInfo> Entities { get; } = [];
    public List<IObstacle> Obstacles { get; } = [];
    public List<ITurf> Ground { get; } = [];

    public void CreateMap(MapData data)
    {
        Object.Name = data.MapId;
        Grid = new(data.Size.X, data.Size.Y, settings.physicsGridSize);
        CreateTurf(data);
        CreateEntities(data);
        EngineConsole.Log($"Map created (size {data.Size})");
    }

    void CreateTurf(MapData data)
    {
        var biome = biomeService.GetActiveBiome(gameService.GameMode);
        Season = Season.Of(biome?.BiomeId);
        var kinds = Array.ConvertAll(data.TurfIds, tile => FindTile(biome?.Turfs.GetValueOrDefault(tile.Id) ?? tile.Id));
        var cells = new Cover[data.Turf.Length];
        for (int i = 0; i < data.Turf.Length; i++)
        {
            int number = data.Turf[i];
            if (number == 0) continue;
            if (number < 0 || number > kinds.Length) EngineConsole.LogError($"Tile with index {number} not found");
            else if (kinds[number - 1] is { } kind)
            {
                cells[i] = kind;
                Ground.Add(new Turf(Grid.GetPosition(i)));
                var blocked = data.TurfIds[number - 1].BlockTypes;
                if (blocked != MoveTypeEnum.None) Obstacles.Add(new Obstacle(Grid.GetPosition(i), blocked, false));
            }
        }
        Object.Add(new Landscape(new Terrain(Grid.Width, Grid.Height, (x, z) => cells[Grid.GetIndex(new MapCell(x, z))]), Season).Object);
    }

    void CreateEntities(MapData data)
    {
        for (int i = 0; i < data.Entities.Length; i++)
        {
            int number = data.Entities[i];
            if (number > 0 && number <= data.EntityIds.Length)
            {
                var entity = data.EntityIds[number - 1];
                Entities.Add(new(entity.Faction, Grid.GetPosition(i), entity.Id, entity.IsNexus, entity.Order));
            }
            else if (number != 0) EngineConsole.LogError($"Entity with index {number} not found");
        }
    }

    static Cover? FindTile(string name)
    {
        if (Enum.TryParse(name, ignoreCase: true, out Cover kind)) return kind;
        EngineConsole.LogError($"Tile '{name}' not found");
        return null;
    }
}
