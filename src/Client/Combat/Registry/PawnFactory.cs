using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Match.Bubbles;

namespace Halden.Combat.Registry;

/// <summary>Creates the units that the server sends.</summary>
public sealed class PawnFactory(Scope container)
{
    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly EntityService entityService = null!;

    /// <summary>The unit stands there at once and begins to act after the delay.</summary>
    public async Task SpawnLocal(PawnParameters par, float delay)
    {
        var pawn = SpawnLocal(par);
        pawn.GetModuleComponent<IMovable>()?.Freeze(delay); // A route that arrives during the delay counts from its end.
        if (delay > 0) await Wait.Seconds(delay, Timing.Scaled, entityService.Life);
        if (pawn is { IsValid: true, IsActive: false }) pawn.Activate();
    }

    public IPawn SpawnLocal(PawnParameters par)
    {
        entityService.CheckFree(par.EntityId, []);
        if (!Map.Grid.Contains(par.Cell)) throw new ArgumentException($"{par.Model} would stand outside of the map, in {par.Cell}");
        var pawn = new Pawn(par);
        container.Fill(pawn);
        pawn.Init();
        if (entityService.GetEntity(par.ParentId) is { } parent)
        {
            parent.GetModuleComponent<ISpawner>()?.RegisterEntity(pawn);
            if (parent is not Spell) parent.ChildrenCount++;
        }
        entityService.AddEntity(pawn);
        if (pawn.HasModuleComponent<IVictim>()) bubbleFactory.Create(pawn).Forget();
        return pawn;
    }
}
