/*
 * Draws one line through the given points and, if a region is being opened, sends an endless
 * parcel along the last stretch before it. Show replaces whatever an earlier call made, so it can
 * be called again whenever the road changes, and Destroyed removes both objects.
 */
using System.Numerics;
using Engine;
using Halden.Art.Road;
using Halden.Combat.Energy;
using Halden.Common;

namespace Halden.Pve.Road;

/// <summary>
/// The line that joins the regions that are reached, and the parcel that runs to the one that is being opened.
/// </summary>
public sealed class RoadEnergy : Component
{
    const float energyLineWidthMultiplier = 2.5f, packageSpeed = 4, packageSize = 2.2f;
    static readonly Vector3 energyPackageOffset = new(0, .2f, 0), energyLineOffset = new(0, .1f, 0);

    [ZInject] readonly PathLineFactory lineFactory = null!;
    [ZInject] readonly SimpleEnergyPackageBehaviour.Factory energyPackageFactory = null!;

    Line? energyLine;
    SimpleEnergyPackageBehaviour? package;

    /// <param name="opening">Which of the points is being opened; -1 for none.</param>
    public void Show(Vector3[] points, int opening)
    {
        Clear();
        if (points.Length < 2) return;
        var root = Helper.FindSceneObject("lines", create: true);
        energyLine = EnergyLine.Create(root, Vector3.Zero, Vector3.One, material: null, existing: null, lineFactory)
            .Get<Line>()!;
        energyLine.Object.SetLayer(Layers.Preview);
        energyLine.Width *= energyLineWidthMultiplier;
        // Step grows with the width, so the two keep their proportion.
        energyLine.Step *= energyLineWidthMultiplier;
        energyLine.Points.Clear();
        energyLine.Points.AddRange(points.Select(point => point + energyLineOffset));
        // With opening 3 the parcel runs from points[2] to points[3]. Point 0 has none before it,
        // so it gets no parcel, just like -1. The index must lie within the points.
        if (opening > 0) Send(points[opening - 1] + energyPackageOffset, points[opening] + energyPackageOffset);
    }

    /// <summary>
    /// The line hangs under the scene object "lines", so it is removed by hand here.
    /// </summary>
    protected override void Destroyed() => Clear();

    void Send(Vector3 from, Vector3 to)
    {
        package = energyPackageFactory.CreateAndRun(from, to);
        package.Infinity = true;
        package.Speed = packageSpeed;
        package.Object.Pose.LocalScale = new(packageSize);
        package.Object.SetLayer(Layers.Preview);
        package.Object.Get<Visual>()!.Look.Side = WindingPost.Lit;
    }

    void Clear()
    {
        energyLine?.Object.Destroy();
        package?.Object.Destroy();
    }
}
