using Engine;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Goes on to the tower that feeds each target, also when this attack has just killed the target.</summary>
public sealed class ChainPart : Part
{
    [ZInject] readonly EntityService entityService = null!;

    [DataName("height")] public float Height { get; init; }

    public override ValueTask<bool> CreatePart(AttackPartResult result, CancellationToken token)
    {
        foreach (var target in result.TakeTargets())
            if (FindFeeder(target.Entity, result.Source) is { } feeder)
            {
                result.RestrictTarget(target.Entity);
                result.AddTarget(feeder, target.Entity.GetLastPosition());
                result.MuzzleDelta = new(0, result.MuzzleDelta.Y, 0);
            }
        return new(true);
    }

    IEntity? FindFeeder(IEntity entity, IEntity source)
    {
        bool isHit = entity.GetModuleComponent<IVictim>() is { IsAlive: true } || entity.DestroyerId == source.EntityId;
        if (!isHit || !entity.HasModuleComponent<IEnergyConsumer>()) return null;
        var feeder = entityService.GetEntity(entity.ParentId);
        return feeder is { IsValid: true } && feeder.HasModuleComponent<IVictim>() ? feeder : null;
    }
}
