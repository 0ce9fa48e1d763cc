using System.Numerics;
using Engine;
using Halden.Art;

namespace Gallery.Combat;

/// <summary>A figure held in one moment of its motion.</summary>
sealed class Still : Visual
{
    readonly Figure figure;
    readonly Motion motion;

    /// <param name="turn">Degrees about its own axis.</param>
    public Still(Figure figure, Motion motion, float turn = 0)
    {
        this.figure = figure;
        this.motion = motion;
        Look = Look with { Side = Palette.Player };
        Object.Pose.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(turn));
    }

    protected override void Draw(Joint root) => figure.Pose(root, motion);
}
