using Halden.Combat.Modules;
using Halden.Match.Commands;

namespace Halden.Match.Handlers;

public sealed class ChangeEntityDamageHandler : EntityHandler<OnChangeDamageCommand>
{
    protected override void OnCommandReceived(OnChangeDamageCommand command)
    {
        if (entityService.Find(command.entityId) is { } entity) entity.GetModule<IAttacker>("an attacker")?.ChangeDamage(command.damages);
    }
}
