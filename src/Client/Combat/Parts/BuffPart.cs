using Engine;
using Halden.Combat.Buffs;
using Quillfen.Stratum.Data;
using Buffer = Halden.Combat.Buffs.Buffer;

namespace Halden.Combat.Parts;

/// <summary>Gives buffs to the entities around each target, or to the map around the attacker. The next parts do not wait for it.</summary>
public sealed class BuffPart : Part
{
    [ZInject] readonly BufferFactory bufferFactory = null!;

    [DataName("buffer")] public Buffer Buffer { get; init; } = new();

    public override ValueTask<bool> CreatePart(AttackPartResult result, CancellationToken token)
    {
        var buffer = bufferFactory.Create(Buffer);
        if (buffer.IsMapBuff) buffer.Activate(result.Source, result.Source, token).Forget();
        else
            foreach (var target in result.Targets) buffer.Activate(result.Source, target.Entity, token).Forget();
        return new(true);
    }
}
