using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Aims at a point of a ring around each target. Server and client draw the same one.</summary>
public sealed class RandomPointPart : Part
{
    /// <summary>In physics cells.</summary>
    [DataName("radius")] public float Radius { get; init; } = 2;
    [DataName("blind_radius")] public float BlindRadius { get; init; } = 1;
    [DataName("use_building_cells")] public bool UseBuildingCells { get; init; }
    [DataName("ignore_obstacles")] public bool IgnoreObstacles { get; init; } = true;
    /// <summary>Aims where the server let a unit appear.</summary>
    [DataName("is_spawn")] public bool IsSpawn { get; init; }
}
