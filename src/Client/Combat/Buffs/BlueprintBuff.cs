using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Views;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Buffs;

/// <summary>Places an object for a while, at its target or on the map.</summary>
public sealed class BlueprintBuff : BuffDef, IMapBuff
{
    [ZInject] readonly EffectFactory effectFactory = null!;

    double endTime;
    SceneObject? blueprintInstance;

    [DataName("blueprint")] public string BlueprintId { get; init; } = "";
    [DataName("lifetime")] public LevelData Lifetime { get; init; } = 1;
    [DataName("height")] public float Height { get; init; } = 0.1f;
    [DataName("scale")] public Vector3 Scale { get; init; } = Vector3.One;
    [DataName("inside_mob")] public bool IsInsideMob { get; init; }

    public AllyEnum Faction { get; set; }
    public override bool IsValid => Parent is null or { IsValid: true };
    public override bool IsOver => clock.Scaled >= endTime;

    public override void ApplyBuff()
    {
        if ((Parent ?? Source) is not { } anchor)
        {
            EngineConsole.LogError($"Buff {Id} has neither a target nor a source");
            return;
        }
        float seconds = Lifetime.GetValue(Level);
        blueprintInstance = effectFactory.Show(BlueprintId, anchor.GetPoint(Height), seconds, Source, IsInsideMob ? anchor : null);
        blueprintInstance.Pose.LocalScale = Scale;
        endTime = clock.Scaled + seconds;
    }

    public override void RemoveBuff() => effectFactory.Hide(blueprintInstance);

    public override bool IsBetter(BuffDef other) => true;

    /// <summary>On the map there is one for each cell.</summary>
    public override bool IsAlreadyBuff(BuffDef other) =>
        base.IsAlreadyBuff(other) && (Parent != null || Map.WorldToCell(other.TargetPosition) == Map.WorldToCell(TargetPosition));
}
