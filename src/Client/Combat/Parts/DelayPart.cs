/*
 * Holds up the list for a time, then ends it if the source is no longer valid.
 */
using Engine;
using Halden.Combat.Buffs;
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

public sealed class DelayPart : Part
{
    [ZInject] readonly BuffController buffController = null!;
    [ZInject] readonly Clock clock = null!;

    /// <summary>The wait stands still while the attacker is frozen.</summary>
    [DataName("is_freezable")] public bool IsFreezable { get; init; }
    [DataName("time")] public float Time { get; init; } = 1;

    public override async LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        if (IsFreezable) await WaitUnfrozen(result.Source.EntityId, token);
        else await Wait.Lightly(Time, token);
        // The source may have gone during the wait; a result that is no success keeps later parts
        // from using it.
        return result.Source.IsValid ? result : result.Derive(isSuccess: false);
    }

    Task WaitUnfrozen(EntityId source, CancellationToken token)
    {
        double end = clock.Scaled + Time;
        return Wait.Until(() =>
        {
            // Each check during a freeze moves the end on, so a wait of 1 begun at 10 and frozen
            // for 0.5 ends near 11.5.
            if (buffController.IsFreeze(source)) end += clock.Delta;
            return clock.Scaled >= end;
        }, token);
    }
}
