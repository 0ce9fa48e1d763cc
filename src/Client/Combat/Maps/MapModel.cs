using Halden.Combat.Paths;

namespace Halden.Combat.Maps;

/// <summary>The map of the running match, as it was at the beginning.</summary>
public sealed class MapModel(string mapId) : IDisposable
{
    public string Name => mapId;
    public CellBox Bounds { get; set; }
    public EntityTileInfo[] Entities { get; set; } = [];
    public IObstacle[] Obstacles { get; set; } = [];
    public ITurf[] Turf { get; set; } = [];

    public void Dispose() { }
}
