/*
 * Shows one object through the effect factory and remembers when its time is up. Until it is
 * placed it has no end and counts as both valid and over, so the controller may apply it but does
 * not keep it if ApplyBuff returns early. Once placed, it runs until the scaled clock reaches the
 * end, and RemoveBuff hides what was shown with this buff as holder.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Combat.Views;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Buffs;

/// <summary>Places an object for a while, at its target or on the map.</summary>
public sealed class BlueprintBuff : BuffDef, IMapBuff
{
    [ZInject] readonly EffectFactory effectFactory = null!;

    /// <summary>None until the object is placed.</summary>
    double? endTime;

    [DataName("blueprint")] public string BlueprintId { get; init; } = "";
    [DataName("lifetime")] public LevelData Lifetime { get; init; } = 1;
    [DataName("height")] public float Height { get; init; } = 0.1f;
    [DataName("reset_rotation")] public bool ResetRotation { get; init; }
    [DataName("scale")] public Vector3 Scale { get; init; } = Vector3.One;
    [DataName("inside_mob")] public bool IsInsideMob { get; init; }

    public override bool IsValid => endTime == null || !IsOver;
    public override bool IsOver => endTime == null || clock.Scaled >= endTime;

    public override void ApplyBuff()
    {
        if (Parent is { IsValid: false }) return;
        // Without a target the source is the anchor, as for map buffs, which BuffFactory creates
        // with a null target.
        if ((Parent ?? Source) is not { } anchor)
        {
            EngineConsole.LogError($"Buff {Id} has neither a target nor a source");
            return;
        }
        float seconds = Lifetime.GetValue(Level);
        var placed = effectFactory.Show(BlueprintId, anchor.GetPoint(Height), seconds, Source, IsInsideMob ? anchor : null, holder: this);
        if (ResetRotation) placed.Pose.LocalRotation = Quaternion.Identity;
        placed.Pose.LocalScale = Scale;
        // Only this makes IsOver false: placed at 20 for 3 seconds, the buff is over from 23 on.
        endTime = clock.Scaled + seconds;
    }

    public override void RemoveBuff() => effectFactory.Hide(this);
    public void ApplyBuff(AllyEnum side) => ApplyBuff();
    public void RemoveBuff(AllyEnum side) => RemoveBuff();
    public override bool IsBetter(IBuff other) => other is BlueprintBuff;
}
