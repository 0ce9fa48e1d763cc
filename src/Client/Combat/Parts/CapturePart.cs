using System.Numerics;
using Engine;
using Halden.Art;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Match.Bubbles;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Shows a capture: a line and energy from the capturer to each target. The next parts wait until the first one is reached.</summary>
public sealed class CapturePart : Part
{
    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly EnergyController energyController = null!;
    [ZInject] readonly EnergyPackageBehaviour.CaptureFactory packageFactory = null!;
    [ZInject] readonly CapturePathLineFactory lineFactory = null!;

    [DataName("package_speed")] public LevelData PackageSpeed { get; init; } = 7;
    [DataName("package_acceleration")] public int PackageAcceleration { get; init; }
    /// <summary>Hangs over the targets during the capture. At the end it moves by the offset while it takes on the colour.</summary>
    [DataName("effect_blueprint")] public string EffectBlueprintId { get; init; } = "";
    [DataName("effect_lifetime")] public float EffectLifeTime { get; init; } = 1;
    [DataName("effect_offset")] public Vector2 EffectOffset { get; init; } = new(0, 50);
    [DataName("effect_color")] public Rgba EffectColor { get; init; } = new(1, 1, 1, 0);

    public override async LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        IEnergyConsumer[] nodes = [.. result.GetTargets().Select(target => target.Entity.GetModuleComponent<IEnergyConsumer>()).OfType<IEnergyConsumer>()];
        if (result.Source.GetModuleComponent<IEnergyConsumer>() is not { } capturer || nodes.Length == 0) return result;
        var way = energyController.GetRandomPathFromProvider(capturer);
        if (!way.IsValid) return result;

        var arrival = new TaskCompletionSource();
        foreach (var node in nodes) Send(result.Source, way.Points, node, arrival);
        var marks = await Task.WhenAll(nodes.Select(CreateEffect));
        try
        {
            await arrival.Task.WaitAsync(token);
            return result;
        }
        finally
        {
            foreach (var mark in marks.OfType<IBubble>()) bubbleFactory.Destroy(mark);
        }
    }

    /// <summary>None when the data names no effect.</summary>
    public async Task<IBubble?> CreateEffect(IEnergyNode node) => EffectBlueprintId == ""
        ? null
        : await bubbleFactory.CreateCaptureEffect(EffectBlueprintId, node, EffectOffset, EffectLifeTime, EffectColor);

    /// <summary>The line is removed when the energy has arrived, or can't arrive any more.</summary>
    void Send(IEntity source, IEnergyNode[] way, IEnergyConsumer target, TaskCompletionSource arrival)
    {
        var line = EnergyLine.Create(null, Raise(way[^1]), Raise(target), null, null, lineFactory);
        float speed = PackageSpeed.GetValue(source.Level);
        packageFactory.Create(new(way[0], target, new([.. way, target]), speed, PackageAcceleration, End, source));

        void End(bool hasArrived)
        {
            line.Destroy();
            arrival.TrySetResult();
        }
    }

    static Vector3 Raise(IEnergyNode node) => new(node.Position.X, Heights.EnergyLine, node.Position.Y);
}
