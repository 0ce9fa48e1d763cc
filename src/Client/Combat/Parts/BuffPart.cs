using Engine;
using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Buffer = Halden.Combat.Buffs.Buffer;

namespace Halden.Combat.Parts;

/// <summary>Gives buffs to the entities around each target, or to the map around the attacker. The next parts do not wait for it.</summary>
public sealed class BuffPart : Part
{
    [ZInject] readonly BufferFactory bufferFactory = null!;
    [ZInject] readonly BuffFactory buffFactory = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    [DataName("buffer")] public Buffer Buffer { get; init; } = new();

    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        var buffer = bufferFactory.Create(Buffer);
        if (buffer.IsMapBuff) buffer.ActivateAtMap(result.Source, GiveToMap, token).Forget();
        else
            foreach (var target in result.GetTargets()) Activate(buffer, result.Source, target, token);
        return result;
    }

    void Activate(Buffer buffer, IEntity source, AttackPartResult.Target target, CancellationToken token)
    {
        var point = target.TargetPosition2D; // The buffer may outlive the run and its targets.
        void Give(Buffer.BuffResult chosen) => eventDispatcher.Trigger(new OnBuff(buffFactory.Create(chosen, point)));
        buffer.Activate(0, source, target.Entity, Give, token).Forget();
    }

    void GiveToMap(Buffer.MapBuffResult chosen)
    {
        var buff = buffFactory.CreateMapBuff(chosen.Buff, chosen.Source, chosen.Source.GetLastPosition(), Buffer.Faction);
        eventDispatcher.Trigger(new OnBuffAtMap(buff));
    }
}
