using System.Numerics;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Shots that fly to the targets; the parts behind it wait for them.</summary>
public sealed class ProjectilePart : Part
{
    [DataName("blueprint")] public string BlueprintId { get; init; } = "";
    [DataName("enemy_blueprint")] public string? EnemyBlueprintId { get; init; }
    /// <summary>In physics cells a minute.</summary>
    [DataName("speed")] public int Speed { get; init; } = 1;
    [DataName("scale")] public Vector3 Scale { get; init; } = Vector3.One;
    [DataName("no_prediction")] public bool NoPrediction { get; init; }
    [DataName("parabolic")] public bool Parabolic { get; init; }
    [DataName("ignore_height")] public bool IgnoreHeight { get; init; }
    [DataName("hit_lifetime")] public float HitLifeTime { get; init; }
    [DataName("hit_disable_emission")] public bool HitDisableEmission { get; init; }
}
