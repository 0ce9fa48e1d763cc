using Engine;
using Halden.Art.Field;
using Halden.Combat.Paths;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Maps;

/// <summary>The map of the running match: what was on it at the beginning, and its picture in the scene.</summary>
public sealed class MapModel(string mapId) : IDisposable
{
    SceneObject? mapInstance;
    MapData? mapData;

    public string Name => mapId;
    public CellBox Bounds { get; set; }
    public Season Season { get; private set; } = Season.Summer;
    /// <summary>A training puts its own in their place.</summary>
    public EntityTileInfo[] Entities { get; set; } = [];
    public IObstacle[] Obstacles { get; set; } = [];
    public ITurf[] Turf { get; set; } = [];

    /// <summary>What it was built from.</summary>
    public MapData GetData() => mapData ?? throw new InvalidOperationException($"The map {mapId} is not built");

    /// <summary>From now on all cells are those of this map.</summary>
    public async Task CreateMap(MapTemplateFactory factory, MapData data)
    {
        EngineConsole.Log($"Create map template for {mapId}");
        var map = await factory.Create();
        mapInstance = map.Object;
        EngineConsole.Log("Initialize map");
        map.CreateMap(data);
        Bounds = new(default, map.Grid.Width, map.Grid.Height);
        EngineConsole.Log($"Set global grid {mapId} (physics {map.PhysicsGrid.Width} x {map.PhysicsGrid.Height})");
        Map.SetGrid(map.Grid);
        Season = map.Season;
        Entities = [.. map.GetEntities()];
        Obstacles = [.. map.GetObstacles()];
        Turf = [.. map.GetTurf()];
        mapData = data;
    }

    public void Dispose()
    {
        mapInstance?.Destroy();
        mapInstance = null;
        mapData = null;
    }
}
