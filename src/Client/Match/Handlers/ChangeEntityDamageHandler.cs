/*
 * Passes the server's new damages to an entity's attack module. If the entity or the module is
 * missing, the null runs through and nothing changes.
 */
using Halden.Combat.Modules;
using Halden.Match.Commands;

namespace Halden.Match.Handlers;

public sealed class ChangeEntityDamageHandler : EntityHandler<OnChangeDamageCommand>
{
    const string subject = $"[{nameof(ChangeEntityDamageHandler)}] Entity";

    protected override void OnCommandReceived(OnChangeDamageCommand command)
    {
        var attacker = entityService.Find(command.entityId, subject)?.GetCardModule<IAttacker>("a attacker", subject);
        attacker?.ChangeDamage(command.damages);
    }
}
