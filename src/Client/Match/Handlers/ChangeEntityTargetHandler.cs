/*
 * Points one entity's attack module at another's victim module. The conditions are tried from left
 * to right, and the first lookup that gives null leaves the target as it was.
 */
using Halden.Combat.Modules;
using Halden.Match.Commands;

namespace Halden.Match.Handlers;

public sealed class ChangeEntityTargetHandler : EntityHandler<OnEntityChangeTargetCommand>
{
    protected override void OnCommandReceived(OnEntityChangeTargetCommand command)
    {
        if (entityService.Find(command.EntityId) is { } entity && entityService.Find(command.TargetId) is { } target
            && entity.GetModule<IAttacker>("an attacker") is { } attacker && target.GetModule<IVictim>("a victim") is { } victim)
            attacker.SetTarget(victim);
    }
}
