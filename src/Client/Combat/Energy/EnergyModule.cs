using System.Numerics;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Energy;

/// <summary>Makes its tower a node of the energy network.</summary>
public sealed class EnergyModule : BaseModule
{
    [DataName("is_root")] public bool IsRoot { get; init; }
    /// <summary>Shown when the tower goes after it lost its energy.</summary>
    [DataName("effect_blueprint")] public string? EffectBlueprintId { get; init; }
    [DataName("effect_lifetime")] public float EffectLifeTime { get; init; } = 1;
    [DataName("effect_offset")] public Vector2 EffectOffset { get; init; } = new(0, 50);
    [DataName("effect_color")] public Rgba EffectColor { get; init; } = new(1, 1, 1, 0);
}
