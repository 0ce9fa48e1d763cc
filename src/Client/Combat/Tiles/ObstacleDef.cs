using Halden.Combat.Modules;

namespace Halden.Combat.Tiles;

public sealed class ObstacleDef : TileDef
{
    /// <summary>A tile that blocks nothing is plain ground.</summary>
    public MoveTypeEnum BlockTypes { get; init; }
    /// <summary>Lies under the obstacle.</summary>
    public Tile? GroundTile { get; init; }
}
