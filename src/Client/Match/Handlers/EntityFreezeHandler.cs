/*
 * Puts a buff from the server on an entity and announces it with an event. Nothing here is bound
 * to freezing: the buff id decides which model the factory uses.
 */
using Engine;
using Halden.Combat.Buffs;
using Halden.Data.Cards;
using Halden.Match.Commands;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class EntityFreezeHandler : EntityHandler<OnEntityFreezeCommand>
{
    [ZInject] readonly BuffFactory buffFactory = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    protected override void OnCommandReceived(OnEntityFreezeCommand command)
    {
        if (entityService.Find(command.targetId, "Target") is not { } target) return;
        // A source that is gone does not stop the buff, which is then created with null for it. A
        // missing target or model does stop it, and no event goes out.
        var source = entityService.GetEntity(command.sourceId);
        if (source == null) EngineConsole.Log($"Source {command.sourceId} not found");
        if (cardService.FindBuff(command.buffId) is not { } buffModel)
        {
            EngineConsole.LogError($"Buff {command.buffId} not found");
            return;
        }
        var buff = buffFactory.Create(buffModel, target, source, command.buffLevel, target.GetLastPosition());
        eventDispatcher.Trigger(new OnBuffFromServer(buff));
    }
}
