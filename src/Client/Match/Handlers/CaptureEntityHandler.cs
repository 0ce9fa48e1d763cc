/*
 * Gives a captured tower to its new owner, provided that both the tower and the invader are found.
 */
using Halden.Combat.Entities;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class CaptureEntityHandler : EntityHandler<OnEntityCaptureCommand>
{
    protected override void OnCommandReceived(OnEntityCaptureCommand command)
    {
        if (entityService.GetEntity(command.entityId) is not ITower tower) EngineConsole.LogError($"Entity {command.entityId} not found");
        else if (entityService.Find(command.parentId, "Source entity") is { } invader)
        {
            // The parent is set first, so that whatever ChangeOwner sets off already finds the
            // invader there.
            tower.ParentId = invader.EntityId;
            tower.ChangeOwner(command.ownerId, invader);
        }
    }
}
