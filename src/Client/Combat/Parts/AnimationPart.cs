/*
 * Sets an animation trigger on the source of an attack and passes the result on. CreatePart
 * finishes at once unless the part is freezable and the source is frozen; then Thaw waits and
 * calls CreatePart again, which checks everything anew.
 */
using Engine;
using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

public sealed class AnimationPart : Part
{
    [ZInject] readonly BuffController buffController = null!;

    /// <summary>Waits until the attacker is no longer frozen.</summary>
    [DataName("is_freezable")] public bool IsFreezable { get; init; }
    [DataName("trigger")] public string Trigger { get; init; } = "idle";
    [DataName("reset_triggers")] public string[] ResetTriggers { get; init; } = [];

    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        if (IsFreezable && buffController.IsFreeze(result.Source.EntityId)) return Thaw(result, token);
        // After a wait the source may no longer be valid; the result is still passed on.
        if (result.Source is not ITowerOrPawn { IsValid: true } source) return result;
        // Resetting comes first, so a name that is also the Trigger ends up set.
        foreach (string trigger in ResetTriggers) source.ResetAnimationTrigger(trigger);
        source.SetAnimationTrigger(Trigger);
        return result;
    }

    async LightTask<AttackPartResult> Thaw(AttackPartResult result, CancellationToken token)
    {
        await Wait.Until(() => !buffController.IsFreeze(result.Source.EntityId), token);
        return await CreatePart(result, token);
    }
}
