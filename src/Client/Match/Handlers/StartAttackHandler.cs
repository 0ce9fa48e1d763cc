using Halden.Combat.Modules;
using Halden.Match.Commands;

namespace Halden.Match.Handlers;

public sealed class StartAttackHandler : EntityHandler<OnStartAttackCommand>
{
    protected override void OnCommandReceived(OnStartAttackCommand command)
    {
        if (entityService.Find(command.sourceId, "Source entity") is { } source && entityService.Find(command.targetId, "Target entity") is { } target
            && source.GetModule<IAttacker>("an attacker", "Source entity") is { } attacker && target.GetModule<IVictim>("a victim", "Target entity") is { } victim)
            attacker.StartAttack(victim);
    }
}
