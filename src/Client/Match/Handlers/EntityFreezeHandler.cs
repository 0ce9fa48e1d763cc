using Engine;
using Halden.Combat.Buffs;
using Halden.Data.Cards;
using Halden.Match.Commands;
using Quillfen.Stratum.Events;

namespace Halden.Match.Handlers;

public sealed class EntityFreezeHandler : EntityHandler<OnEntityFreezeCommand>
{
    [ZInject] readonly BuffFactory buffFactory = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    protected override void OnCommandReceived(OnEntityFreezeCommand command)
    {
        if (entityService.Find(command.targetId, "Target") is not { } target) return;
        var source = entityService.GetEntity(command.sourceId);
        var buffModel = cardService.GetBuff(command.buffId);
        var buff = buffFactory.Create(buffModel, target, source, command.buffLevel, target.GetLastPosition());
        eventDispatcher.Trigger(new OnBuffFromServer(buff));
    }
}
