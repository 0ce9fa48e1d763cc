using Engine;

namespace Halden.Art.Road;

/// <summary>The toys of a region's scene: wound up, or lying on their sides.</summary>
public sealed class DioramaToys(int place, bool areWound) : RoadPiece
{
    [ZInject] readonly Clock clock = null!;

    protected override void Stand(Joint root)
    {
        root = root with { Look = root.Look with { Side = Palette.Player } };
        foreach (var toy in Dioramas.Get(place).Toys)
        {
            var motion = areWound ? new Motion((float)(clock.Scaled % 3600) + toy.X) : new(0, Dead: 1);
            Figures.Get(toy.Figure).Pose(root.At(toy.X, Heights.Walking + .05f, toy.Z, toy.Turn), motion);
        }
    }
}
