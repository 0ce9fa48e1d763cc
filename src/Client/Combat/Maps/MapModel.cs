using Engine;
using Halden.Art.Field;
using Halden.Combat.Paths;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Maps;

/// <summary>The map of the running match: what was on it at the beginning, and its picture in the scene.</summary>
public sealed class MapModel(string mapId) : IDisposable
{
    SceneObject? mapInstance;

    public string Name => mapId;
    /// <summary>What it was built from.</summary>
    public MapData Data { get; private set; } = new();
    public CellBox Bounds { get; private set; }
    public Season Season { get; private set; } = Season.Summer;
    /// <summary>A training puts its own in their place.</summary>
    public EntityTileInfo[] Entities { get; set; } = [];
    public IObstacle[] Obstacles { get; private set; } = [];
    public ITurf[] Turf { get; private set; } = [];

    /// <summary>From now on all cells are those of this map.</summary>
    /// <param name="battle">The scope of the scene that shows it.</param>
    public void CreateMap(Scope battle, MapData mapData)
    {
        EngineConsole.Log($"Create map {mapId}");
        var map = battle.Instantiate<GameMap>("map_template", battle.Get<Scenes>().Active);
        mapInstance = map.Object;
        map.CreateMap(mapData);
        Bounds = new(default, map.Grid.Width, map.Grid.Height);
        Map.SetGrid(map.Grid);
        Data = mapData;
        Season = map.Season;
        Entities = [.. map.Entities];
        Obstacles = [.. map.Obstacles];
        Turf = [.. map.Ground];
    }

    public void Dispose()
    {
        mapInstance?.Destroy();
        mapInstance = null;
    }
}
