using Halden.Combat.Modules;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class ChangeEntityMaxHealthHandler : EntityHandler<OnChangeMaxHealthCommand>
{
    protected override void OnCommandReceived(OnChangeMaxHealthCommand command)
    {
        if (entityService.Find(command.entityId) is not { } entity || entity.GetModule<IVictim>("a victim") is not { } victim) return;
        if (victim.IsAlive) victim.ChangeMaxHealth(command.maxHealth);
        else EngineConsole.LogError($"Can't set max health: Entity {entity.EntityId} already dead");
    }
}
