/*
 * Changes the maximum health of a living entity when the server says so. Without the entity or its
 * victim module the command ends early; a dead entity is logged and keeps the maximum it had.
 */
using Halden.Combat.Modules;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class ChangeEntityMaxHealthHandler : EntityHandler<OnChangeMaxHealthCommand>
{
    const string tag = $"[{nameof(ChangeEntityMaxHealthHandler)}]", subject = $"{tag} Entity";

    protected override void OnCommandReceived(OnChangeMaxHealthCommand command)
    {
        var victim = entityService.Find(command.entityId, subject)?.GetCardModule<IVictim>("a victim", subject);
        if (victim == null) return;
        if (victim.IsAlive) victim.ChangeMaxHealth(command.maxHealth);
        else EngineConsole.LogError($"{tag} Can't set max health: Entity {command.entityId} already dead");
    }
}
