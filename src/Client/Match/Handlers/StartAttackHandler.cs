/*
 * Starts one entity's attack on another. Both entities must be found, the source with an attack
 * module and the target with a victim module; the first one missing ends the command before
 * anything has changed.
 */
using Halden.Combat.Modules;
using Halden.Match.Commands;

namespace Halden.Match.Handlers;

public sealed class StartAttackHandler : EntityHandler<OnStartAttackCommand>
{
    protected override void OnCommandReceived(OnStartAttackCommand command)
    {
        if (entityService.Find(command.sourceId, "Source entity") is not { } source) return;
        if (entityService.Find(command.targetId, "Target entity") is not { } target) return;
        if (source.GetModule<IAttacker>("an attacker", "Source entity") is not { } attacker) return;
        if (target.GetModule<IVictim>("a victim", "Target entity") is not { } victim) return;
        attacker.StartAttack(victim);
    }
}
