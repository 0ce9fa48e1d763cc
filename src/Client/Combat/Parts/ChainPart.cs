/*
 * Builds a new result whose targets are the feeders of the current ones, each aimed at from the
 * target it feeds. Without any feeder the new result has no targets but still counts as a success.
 */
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

    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        var chosen = result.DeriveWithoutTargets();
        foreach (var target in result.GetTargets())
            if (FindFeeder(target.Entity, result.Source) is { } feeder)
            {
                // Derived results copy restrictions, so a chain does not turn back. If A is fed by
                // B and B by C, and both A and B are targets, only C is left.
                chosen.RestrictTarget(target.Entity);
                chosen.AddTarget(feeder, target.Entity.GetLastPosition());
                chosen.MuzzleDelta = new(0, chosen.MuzzleDelta.Y, 0);
            }
        return chosen;
    }

    IEntity? FindFeeder(IEntity entity, IEntity source)
    {
        bool isHit = entity.GetModuleComponent<IVictim>() is { IsAlive: true } || entity.DestroyerId == source.EntityId;
        if (!isHit || !entity.HasModuleComponent<IEnergyConsumer>()) return null;
        var feeder = entityService.GetEntity(entity.ParentId);
        return feeder is { IsValid: true } && feeder.HasModuleComponent<IVictim>() ? feeder : null;
    }
}
