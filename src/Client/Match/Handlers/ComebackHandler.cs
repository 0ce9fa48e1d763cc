/*
 * Lets an entity strike back at a target through its comeback module. Source, target and module
 * are looked up in turn, and the first one missing ends the command.
 */
using Halden.Combat.Modules;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class ComebackHandler : EntityHandler<OnComebackActivateCommand>
{
    protected override void OnCommandReceived(OnComebackActivateCommand command)
    {
        if (entityService.Find(command.sourceId, "Source entity") is not { } source) return;
        if (entityService.Find(command.targetId, "Target entity") is not { } target) return;
        if (source.GetModule<ComebackModule>("an comeback", "Source entity") is not { } comeback) return;
        // A comeback module can be without an attack; that is logged.
        if (comeback.AttackSimpleModule is { } attack) attack.StartAttack(target);
        else EngineConsole.LogError($"Source entity {source.EntityId} comeback doesn't attack");
    }
}
