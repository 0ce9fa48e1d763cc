using System.Numerics;
using Engine;

namespace Halden.Common;

/// <summary>Turns its object in the world without end.</summary>
public sealed class RotateObject : Component, ITickable
{
    [ZInject] readonly Clock clock = null!;

    public Vector3 Axis { get; init; } = Vector3.UnitY;
    /// <summary>Degrees in a second.</summary>
    public float Speed { get; init; } = 1;

    public void Tick()
    {
        var turn = Axis * float.DegreesToRadians(Speed * clock.Delta);
        Object.Pose.Rotation = Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z) * Object.Pose.Rotation;
    }
}
