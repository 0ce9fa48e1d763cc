/*
 * Removes an entity when the server says so.
 */
using Halden.Combat.Entities;
using Halden.Match.Commands;

namespace Halden.Match.Handlers;

public sealed class DestroyEntityHandler : EntityHandler<OnEntityDestroyCommand>
{
    protected override void OnCommandReceived(OnEntityDestroyCommand command)
    {
        if (entityService.Find(command.entityId) is not { } entity) return;
        // Done while the pawn and its ParentId are still at hand, before the destruction. A Spell
        // as parent keeps its count.
        if (entity is IPawn && entityService.GetEntity(entity.ParentId) is { } parent and not Spell) parent.ChildrenCount--;
        entityService.DestroyEntity(entity, entityService.GetEntity(command.Source), command.NoEnergy);
    }
}
