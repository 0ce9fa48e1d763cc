/*
 * Shows an effect for each target and hands the same result on. A lock key already held by the
 * result makes the part do nothing; otherwise it takes the key, waits out the delay, and lets Show
 * place, turn and scale one effect per target. Derive does not copy keys, so the lock holds only
 * while the same result object is passed on.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Views;
using Halden.SyncAssetry;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Parts;

/// <summary>Places an object at each target for a moment.</summary>
public sealed class BlueprintPart : Part
{
    [ZInject] readonly EffectFactory effectFactory = null!;

    [DataName("blueprint")] public string BlueprintId { get; init; } = "";
    [DataName("use_source_position")] public bool UseSourcePosition { get; init; }
    [DataName("lifetime")] public float Lifetime { get; init; } = 1;
    [DataName("height")] public float Height { get; init; } = 0.1f;
    [DataName("rotate")] public bool Rotate { get; init; }
    [DataName("scale")] public Vector3 Scale { get; init; } = Vector3.One;
    /// <summary>Shown once for all parts of the list with this key.</summary>
    [DataName("lock_key")] public string LockKey { get; init; } = "";
    [DataName("delay")] public float Delay { get; init; }

    public override async LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        if (result.HasUniqueKey(LockKey)) return result;
        // The empty key is not stored, so parts without a key do not lock each other out.
        if (LockKey != "") result.AddUniqueKey(LockKey);
        if (Delay > 0) await Wait.Lightly(Delay, token);
        foreach (var target in result.GetTargets())
            try
            {
                // Caught per target, so one missing asset does not keep the other targets from
                // being tried.
                Show(result, target);
            }
            catch (AssetException)
            {
                EngineConsole.LogError($"Can't found path for {BlueprintId}");
            }
        return result;
    }

    void Show(AttackPartResult result, AttackPartResult.Target target)
    {
        var place = UseSourcePosition ? target.SourcePosition2D : target.TargetPosition2D;
        var shown = effectFactory.Show(BlueprintId, new(place.X, Height, place.Y), Lifetime, result.Source);
        if (Rotate) shown.Pose.LocalRotation = target.Rotation;
        shown.Pose.LocalScale = Scale;
    }
}
