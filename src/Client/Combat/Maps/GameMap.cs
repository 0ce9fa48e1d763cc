/*
 * Turns the data of a map into two tile layers, one landscape object and a list of entities.
 * CreateMap has to run first: it sets Grid, fills the layers, builds the landscape from them and
 * collects the entities last. Tick then moves the animations of both layers on and rebuilds the
 * landscape when a sprite has changed. The Get methods read what CreateMap left behind, and
 * MapModel copies their results into the running match.
 */
using Engine;
using Halden.App;
using Halden.Art.Field;
using Halden.Combat.Biomes;
using Halden.Combat.Modules;
using Halden.Combat.Paths;
using Halden.Combat.Tiles;
using Halden.Match;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Maps;

/// <summary>Lays out the tiles of a map, as the active biome has them, and says what stands on its cells.</summary>
[Template("map_template")]
public sealed class GameMap : Component, ITickable
{
    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;

    /// <summary>
    /// A cell with an obstacle may have a tile in both layers: the obstacle itself and the ground
    /// that its definition names.
    /// </summary>
    readonly TileLayer groundLayer = new(), obstaclesLayer = new();
    readonly List<EntityTileInfo> entityTiles = [];
    Landscape? landscape;

    public MapGrid Grid { get; private set; } = null!;
    public MapGrid PhysicsGrid => Grid.Physics;
    /// <summary>The season of the ground's tiles and of the land around the map.</summary>
    public Season Season { get; private set; } = Season.Summer;

    /// <param name="findTile">By its key; without it the game's own tiles are laid.</param>
    public void CreateMap(MapData data, Func<string, Tile?>? findTile = null)
    {
        Object.Name = data.MapId;
        // Comes before the tiles and the landscape, as CreateTurf turns array indices into cells
        // by it and CreateLandscape takes its size from it.
        Grid = new(data.Size.X, data.Size.Y, settings.physicsGridSize);
        CreateTurf(data, findTile ?? Tileset.Find);
        CreateLandscape();
        CreateEntities(data);
        EngineConsole.Log($"Map created (size {data.Size})");
    }

    /// <summary>The ground is one piece, so each new sprite of an animated tile has it built anew: such tiles should be slow.</summary>
    public void Tick()
    {
        // Both layers are advanced before either result is tested; inside the || a change of the
        // ground would skip the obstacles and hold their animation back.
        bool hasGroundChanged = groundLayer.Advance(clock.Delta), haveObstaclesChanged = obstaclesLayer.Advance(clock.Delta);
        if (hasGroundChanged || haveObstaclesChanged) CreateLandscape();
    }

    /// <summary>
    /// Gives the list itself and no copy, so the next CreateMap empties it under whoever still
    /// holds it.
    /// </summary>
    public List<EntityTileInfo> GetEntities() => entityTiles;
    public CellBox GetBounds() => groundLayer.Bounds;

    /// <summary>
    /// The type is checked again because the ground under an obstacle is laid without the check in
    /// Lay. Cells with an obstacle are listed too when it has a ground.
    /// </summary>
    public List<ITurf> GetTurf() =>
        [.. groundLayer.Tiles.Where(laid => laid.Tile is IGameTile).Select(laid => new Turf(laid.Cell))];

    /// <summary>
    /// The definition can't be null here: Lay puts a tile into this layer only after ObstacleOf has
    /// found one.
    /// </summary>
    public List<IObstacle> GetObstacles() =>
        [.. obstaclesLayer.Tiles.Select(laid => new Obstacle(laid.Cell, ObstacleOf(laid.Tile)!.BlockTypes, IsEntity: false))];

    void CreateTurf(MapData data, Func<string, Tile?> findTile)
    {
        groundLayer.Clear();
        obstaclesLayer.Clear();
        var biome = biomeService.GetActiveBiome(gameService.GameMode);
        // Each table entry is looked up once, under the biome's replacement or else its own id. A
        // missing tile stays in the array as null, so the numbers of the later entries still fit.
        var tiles = Array.ConvertAll(data.TurfIds, turf => LoadTile(biome?.Turfs.GetValueOrDefault(turf.Id) ?? turf.Id, findTile));
        for (int i = 0; i < data.Turf.Length; i++)
        {
            int number = data.Turf[i];
            if (number == 0) continue;
            // Numbers count from 1: with four tiles, 4 takes tiles[3] and 5 is logged. A null tile
            // was already reported by LoadTile, and its cell stays bare.
            if (number < 0 || number > tiles.Length) EngineConsole.LogError($"Tile with index {number} not found");
            else if (tiles[number - 1] is { } tile) Lay(tile, Grid.GetPosition(i), number);
        }
    }

    void Lay(Tile tile, MapCell cell, int number)
    {
        if (tile is not IGameTile)
            EngineConsole.LogError($"Tile '{tile}' (cell {cell}, index {number}) isn't an {nameof(IGameTile)}");
        else if (ObstacleOf(tile) is { } obstacle)
        {
            obstaclesLayer.SetTile(cell, tile);
            if (obstacle.GroundTile is { } ground) groundLayer.SetTile(cell, ground);
            else EngineConsole.LogWarning($"Obstacle '{obstacle.Id}' hasn't a ground");
        }
        else groundLayer.SetTile(cell, tile);
    }

    /// <summary>Both layers become one still landscape.</summary>
    void CreateLandscape()
    {
        // The first ground tile decides for the whole map; without any ground it is summer.
        Season = groundLayer.Tiles.Select(laid => laid.Tile.Season).FirstOrDefault(Season.Summer);
        landscape?.Object.Destroy();
        // The field is assigned last, so the initializer still reads the old landscape and its fog
        // lives through a rebuild.
        landscape = new(new Terrain(Grid.Width, Grid.Height, (x, y) => GetSprite(new(x, y))), Season) { Fog = landscape?.Fog };
        foreach (var layer in (TileLayer[])[groundLayer, obstaclesLayer])
            foreach (var (cell, tile) in layer.Tiles)
                if (tile.GetTileData(cell, layer) is { Blueprint: { } blueprint } shown)
                    landscape.Put(blueprint, new(cell.X + .5f, 0, cell.Y + .5f), turn: shown.Turn);
        Object.Add(landscape.Object);
    }

    /// <summary>
    /// The obstacle's tile goes before the ground's; a cell with neither is shown as Cover.Wild.
    /// </summary>
    Cover GetSprite(MapCell cell) => (obstaclesLayer.GetTileData(cell) ?? groundLayer.GetTileData(cell))?.Sprite ?? Cover.Wild;

    void CreateEntities(MapData data)
    {
        entityTiles.Clear();
        for (int i = 0; i < data.Entities.Length; i++)
        {
            int number = data.Entities[i];
            if (number > 0 && number <= data.EntityIds.Length)
            {
                var entity = data.EntityIds[number - 1];
                entityTiles.Add(new(entity.Faction, Grid.GetPosition(i), entity.Id, entity.IsNexus, entity.Order));
            }
            else if (number != 0) EngineConsole.LogError($"Entity with index {number} not found");
        }
    }

    /// <summary>
    /// A definition that blocks no movement doesn't count as an obstacle, so Lay treats such a tile
    /// as plain ground.
    /// </summary>
    static ObstacleDef? ObstacleOf(Tile tile) =>
        (tile as IGameTile)?.GetDefinition() is ObstacleDef { BlockTypes: not MoveTypeEnum.None } obstacle ? obstacle : null;

    static Tile? LoadTile(string key, Func<string, Tile?> findTile)
    {
        var tile = findTile(key);
        if (tile == null) EngineConsole.LogError($"Tile '{key}' not found");
        return tile;
    }
}
