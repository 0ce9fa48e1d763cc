using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Hits all enemies in a circle around each target.</summary>
public class AoEPart : Part
{
    /// <summary>In build cells.</summary>
    [DataName("radius")] public float Radius { get; init; } = 1;
    [DataName("available_targets_move_type")] public MoveTypeEnum AvailableTargets { get; init; } = MoveTypeEnum.Ground | MoveTypeEnum.Air;
}
