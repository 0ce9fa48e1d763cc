/*
 * Widens the target list by the living victims in a box between each target's source and target
 * points, then passes on a derived result. Entities of the run's own player and those that the
 * move types rule out are not added, while targets already in the list stay.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Utils;

namespace Halden.Combat.Parts;

/// <summary>Adds the enemies in a beam towards each target.</summary>
public sealed class LaserDamagePart : Part
{
    [ZInject] readonly MathUtils mathUtils = null!;

    [DataName("available_targets_move_type"), EnumFlags(ignoreFirst: true)]
    public MoveTypeEnum AvailableTargets { get; init; } = MoveTypeEnum.Ground | MoveTypeEnum.Air;
    /// <summary>Width and length, in physics cells.</summary>
    [DataName("cast_size")] public Vector2 CastSize { get; init; }
    [DataName("damage_mod_step_per_one_attack")] public float DamageModifierForOneAttack { get; init; }
    [DataName("max_damage_mod")] public float MaxDamageModifier { get; init; }

    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        // AddTarget changes the list, so the loop needs a copy; this also keeps added entities
        // from casting beams of their own.
        foreach (var target in result.GetTargets().ToArray())
        {
            // CastSize counts in physics cells, so both points are converted to them.
            PhysicsCell from = Map.PhysicsWorldToCell(target.SourcePosition2D), to = Map.PhysicsWorldToCell(target.TargetPosition2D);
            foreach (var entity in mathUtils.BoxOverlap(from, to, CastSize / 2))
                if (entity.PlayerId != result.PlayerId && entity.GetModuleComponent<IVictim>() is { IsAlive: true } && entity.CanBeReached(AvailableTargets))
                    result.AddTarget(entity, target.SourcePosition2D);
        }
        return result.Derive();
    }
}
