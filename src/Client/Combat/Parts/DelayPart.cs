using Engine;
using Halden.Combat.Buffs;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

public sealed class DelayPart : Part
{
    [ZInject] readonly BuffController buffController = null!;
    [ZInject] readonly Clock clock = null!;

    /// <summary>The wait stands still while the attacker is frozen.</summary>
    [DataName("is_freezable")] public bool IsFreezable { get; init; }
    [DataName("time")] public float Time { get; init; } = 1;

    public override async ValueTask<bool> CreatePart(AttackPartResult result, CancellationToken token)
    {
        double end = clock.Scaled + Time;
        await Wait.Until(() =>
        {
            if (IsFreezable && buffController.IsFreeze(result.Source.EntityId)) end += clock.Delta;
            return clock.Scaled >= end;
        }, token);
        return result.Source.IsValid;
    }
}
