using System.Numerics;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Adds the enemies in a beam towards each target.</summary>
public sealed class LaserDamagePart : Part
{
    [DataName("available_targets_move_type")] public MoveTypeEnum AvailableTargets { get; init; } = MoveTypeEnum.Ground | MoveTypeEnum.Air;
    /// <summary>Width and length, in physics cells.</summary>
    [DataName("cast_size")] public Vector2 CastSize { get; init; }
    [DataName("damage_mod_step_per_one_attack")] public float DamageModifierForOneAttack { get; init; }
    [DataName("max_damage_mod")] public float MaxDamageModifier { get; init; }
}
