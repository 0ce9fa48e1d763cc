/*
 * Switches on the tower that the server's command names. An unknown id or a tower that is active
 * already is logged, and nothing else happens.
 */
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class ActivateTowerHandler : EntityHandler<OnTowerActivateCommand>
{
    protected override void OnCommandReceived(OnTowerActivateCommand command)
    {
        var tower = entityService.GetEntity(command.entityId);
        if (tower == null) EngineConsole.LogError($"Entity {command.entityId}  not found");
        else if (tower.IsActive) EngineConsole.LogError($"Entity {tower.EntityId} - {tower.SourceId} already active");
        else tower.Activate();
    }
}
