using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Hits all enemies in a circle around each target.</summary>
public class AoEPart : Part
{
    [ZInject] readonly EntityService entityService = null!;

    /// <summary>In build cells.</summary>
    [DataName("radius")] public float Radius { get; init; } = 1;
    [DataName("available_targets_move_type")] public MoveTypeEnum AvailableTargets { get; init; } = MoveTypeEnum.Ground | MoveTypeEnum.Air;

    public override ValueTask<bool> CreatePart(AttackPartResult result, CancellationToken token)
    {
        foreach (var target in result.TakeTargets())
        {
            var entities = entityService.GetEntities(onlyValids: true);
            var center = Map.PhysicsWorldToCell(GetCenter(target));
            foreach (var entity in MathUtils.Overlap(entities, center, Map.PhysicsSize(Radius)))
            {
                bool isActiveEnemy = entity.PlayerId != result.PlayerId && entity.IsActive;
                if (isActiveEnemy && entity.HasModuleComponent<IVictim>() && entity.CanBeReached(AvailableTargets))
                    result.AddTarget(entity, target.TargetPosition2D);
            }
        }
        return new(true);
    }

    protected virtual Vector2 GetCenter(Target target) => target.TargetPosition2D;
}
