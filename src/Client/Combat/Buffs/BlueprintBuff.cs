using System.Numerics;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Places an object for a while.</summary>
public sealed class BlueprintBuff : BuffDef
{
    [DataName("blueprint")] public string BlueprintId { get; init; } = "";
    [DataName("lifetime")] public LevelData Lifetime { get; init; } = 1;
    [DataName("height")] public float Height { get; init; } = 0.1f;
    [DataName("reset_rotation")] public bool ResetRotation { get; init; }
    [DataName("scale")] public Vector3 Scale { get; init; } = Vector3.One;
    [DataName("inside_mob")] public bool IsInsideMob { get; init; }
}
