/*
 * Shows one flame at the first target's source point, turned along its rotation, and holds up the
 * list for the flame's duration. The targets are handed on as they came.
 */
using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Combat.Views;
using Halden.Services;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>A flame towards the first target.</summary>
public sealed class FlamethrowerPart : Part
{
    const float duration = 1, start = .7f, scatter = .1f;

    [ZInject] readonly EffectFactory effectFactory = null!;
    [ZInject] readonly RandomService randomService = null!;

    [DataName("blueprint")] public string BlueprintId { get; init; } = "";
    /// <summary>How far it reaches, in build cells.</summary>
    [DataName("radius")] public float Radius { get; init; } = 1;
    [DataName("angle")] public float Angle { get; init; } = 60;

    public override async LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        // Without a target there is no direction to turn the flame to, so the list ends here.
        if (result.GetTargets() is not [var target, ..]) return result.Derive(isSuccess: false);
        var flame = effectFactory.Show(BlueprintId, new(target.SourcePosition2D.X, Heights.Package, target.SourcePosition2D.Y), duration, result.Source);
        flame.Pose.LocalRotation = target.Rotation;
        // Forward follows from the rotation, which therefore has to be set first. Scatter is read
        // twice and draws a new value for each axis.
        flame.Pose.Position += start * flame.Pose.Forward + new Vector3(Scatter, 0, Scatter);
        await Wait.Lightly(duration, token);
        return result;
    }

    float Scatter => randomService.GetValue(-scatter, scatter, usePool: false);
}
