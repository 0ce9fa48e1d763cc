using System.Numerics;
using Engine;
using Halden.Combat.Entities;

namespace Halden.Combat.Parts;

/// <summary>Whom an attack hits, from where and at which point of the ground.</summary>
public sealed class Target(IEntity entity, Vector2 sourcePosition, Vector2 targetPosition)
{
    public IEntity Entity => entity;
    public Vector2 SourcePosition2D => sourcePosition;
    /// <summary>A shot moves it to where it comes down.</summary>
    public Vector2 TargetPosition2D { get; set; } = targetPosition;
    public Quaternion Rotation => Pose.Facing(new(TargetPosition2D.X - sourcePosition.X, 0, TargetPosition2D.Y - sourcePosition.Y), Vector3.UnitY);
}
