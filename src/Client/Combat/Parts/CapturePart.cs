using System.Numerics;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Shows a capture: a line and an energy package towards each target.</summary>
public sealed class CapturePart : Part
{
    [DataName("package_speed")] public LevelData PackageSpeed { get; init; } = 7;
    [DataName("package_acceleration")] public int PackageAcceleration { get; init; }
    [DataName("effect_blueprint")] public string? EffectBlueprintId { get; init; }
    [DataName("effect_lifetime")] public float EffectLifeTime { get; init; } = 1;
    [DataName("effect_offset")] public Vector2 EffectOffset { get; init; } = new(0, 50);
    [DataName("effect_color")] public Rgba EffectColor { get; init; } = new(1, 1, 1, 0);
}
