using Halden.Match.Commands;

namespace Halden.Match.Handlers;

public sealed class DestroyEntityHandler : EntityHandler<OnEntityDestroyCommand>
{
    protected override void OnCommandReceived(OnEntityDestroyCommand command)
    {
        if (entityService.Find(command.entityId) is not { } entity) return;
        if (entityService.GetEntity(entity.ParentId) is { } parent) parent.ChildrenCount--;
        entityService.DestroyEntity(entity, entityService.GetEntity(command.Source), command.NoEnergy);
    }
}
