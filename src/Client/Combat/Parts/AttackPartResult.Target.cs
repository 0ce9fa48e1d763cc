using System.Numerics;
using Engine;
using Halden.Combat.Entities;

namespace Halden.Combat.Parts;

public sealed partial class AttackPartResult
{
    /// <summary>Whom an attack hits, from where and at which point of the ground.</summary>
    public sealed class Target
    {
        public Target(IEntity entity, Vector2 sourcePosition) : this(entity, sourcePosition, entity.GetLastPosition()) { }
        public Target(IEntity entity, Vector2 sourcePosition, Vector2 targetPosition) => Aim(entity, sourcePosition, targetPosition);
        internal Target() { }

        public IEntity Entity { get; private set; } = null!;
        public Vector2 SourcePosition2D { get; set; }
        /// <summary>A shot moves it to where it comes down.</summary>
        public Vector2 TargetPosition2D { get; set; }
        /// <summary>From the source's point to the target's, as they were at first.</summary>
        public Quaternion Rotation { get; set; }

        internal Target Aim(IEntity entity, Vector2 from, Vector2 to)
        {
            Entity = entity;
            SourcePosition2D = from;
            TargetPosition2D = to;
            Rotation = Pose.Facing(new(to.X - from.X, 0, to.Y - from.Y), Vector3.UnitY);
            return this;
        }
    }
}
