using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class ActivateTowerHandler : EntityHandler<OnTowerActivateCommand>
{
    protected override void OnCommandReceived(OnTowerActivateCommand command)
    {
        if (entityService.Find(command.entityId) is not { } tower) return;
        if (tower.IsActive) EngineConsole.LogError($"Entity {tower.EntityId} - {tower.SourceId} already active");
        else tower.Activate();
    }
}
