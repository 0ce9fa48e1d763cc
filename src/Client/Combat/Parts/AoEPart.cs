/*
 * Replaces the targets of an attack result with the enemies around them. For each incoming target
 * it gets a centre from GetPhysicPosition, which a subclass can override, and searches the living
 * entities for those in reach that AvailableTargets allows. It deals no damage itself but returns
 * the chosen targets in a new result.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Utils;

namespace Halden.Combat.Parts;

/// <summary>Hits all enemies in a circle around each target.</summary>
public class AoEPart : Part
{
    [ZInject] readonly EntityService entityService = null!;

    /// <summary>In build cells.</summary>
    [DataName("radius")] public float Radius { get; init; } = 1;
    [DataName("available_targets_move_type"), EnumFlags(ignoreFirst: true)]
    public MoveTypeEnum AvailableTargets { get; init; } = MoveTypeEnum.Ground | MoveTypeEnum.Air;

    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        var chosen = result.DeriveWithoutTargets();
        foreach (var target in result.GetTargets())
        {
            var center = GetPhysicPosition(target);
            foreach (var entity in entityService.Living)
            {
                // Whoever has another PlayerId than the result counts as an enemy.
                bool isActiveEnemy = entity.PlayerId != result.PlayerId && entity.IsActive;
                // Where circles overlap, an entity is passed to AddTarget once for each circle,
                // with the position of that circle's target.
                if (isActiveEnemy && MathUtils.InReach(center, entity, Map.PhysicsSize(Radius)) && entity.CanBeReached(AvailableTargets))
                    chosen.AddTarget(entity, target.TargetPosition2D);
            }
        }
        return chosen;
    }

    /// <summary>The middle of the circle.</summary>
    public virtual PhysicsCell GetPhysicPosition(AttackPartResult.Target target) => Map.PhysicsWorldToCell(target.TargetPosition2D);
}
