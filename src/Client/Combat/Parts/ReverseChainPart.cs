/*
 * Replaces the targets of an attack by the energy consumers that hang behind them in the network.
 * CreatePart drops targets that are invalid, not alive or no consumers, and FindFed picks the
 * neighbours of the rest by comparing path weights from the provider. With no such neighbour the
 * derived result simply gets no target.
 */
using Engine;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Goes on to the towers that each target feeds.</summary>
public sealed class ReverseChainPart : Part
{
    [ZInject] readonly EnergyController energyController = null!;
    [ZInject] readonly EntityService entityService = null!;

    [DataName("height")] public float Height { get; init; }

    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        var chosen = result.DeriveWithoutTargets();
        foreach (var target in result.GetTargets())
        {
            if (target.Entity is not { IsValid: true } entity) continue;
            if (entity.GetModuleComponent<IVictim>() is not { IsAlive: true }) continue;
            if (entity.GetModuleComponent<IEnergyConsumer>() is not { } node) continue;
            // The fed entity is hit from where its feeder stands, not from the attacker, so the
            // chain visibly runs on.
            foreach (var fed in FindFed(node)) chosen.AddTarget(fed, entity.GetLastPosition());
            chosen.RestrictTarget(entity);
        }
        return chosen;
    }

    /// <summary>The neighbours that are further from the source of energy than the node, and so get it from there.</summary>
    IEnumerable<IEntity> FindFed(IEnergyConsumer node)
    {
        // Read once, so that all neighbours are measured against the same number.
        float own = GetDistance(node);
        // Weight 0 feeds nobody; otherwise each neighbour with a positive weight would count as
        // further.
        if (own == 0) yield break;
        foreach (var near in energyController.GetNeighbors(node))
            if (near is IEnergyConsumer other && GetDistance(other) > own && entityService.GetEntity(other.EntityId) is { } entity) yield return entity;
    }

    float GetDistance(IEnergyConsumer node) => energyController.GetRandomPathFromProvider(node).Weight;
}
