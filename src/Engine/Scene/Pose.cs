using System.Numerics;

namespace Engine;

/// <summary>
/// Place, turn and size of an object in the 3D world, within its parent.
/// x runs to the right, y upwards, z away from the viewer; an object looks along its z.
/// </summary>
public sealed class Pose(SceneObject owner)
{
    public Vector3 LocalPosition { get; set; }
    public Quaternion LocalRotation { get; set; } = Quaternion.Identity;
    public Vector3 LocalScale { get; set; } = Vector3.One;

    /// <summary>From this object's space to its parent's.</summary>
    public Matrix4x4 Local
    {
        get
        {
            var place = LocalRotation.IsIdentity ? Matrix4x4.Identity : Matrix4x4.CreateFromQuaternion(LocalRotation);
            if (LocalScale != Vector3.One) place = Matrix4x4.CreateScale(LocalScale) * place;
            place.Translation = LocalPosition;
            return place;
        }
    }

    /// <summary>From this object's space to the world.</summary>
    public Matrix4x4 World
    {
        get => Parent == null ? Local : Local * Parent.World;
        set
        {
            if (!Matrix4x4.Decompose(value * FromWorld, out var scale, out var rotation, out var position)) return; // Flat: it has no turn to keep.
            LocalScale = scale;
            LocalRotation = rotation;
            LocalPosition = position;
        }
    }

    public Vector3 Position
    {
        get => Parent == null ? LocalPosition : Vector3.Transform(LocalPosition, Parent.World);
        set => LocalPosition = Vector3.Transform(value, FromWorld);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? LocalRotation : Parent.Rotation * LocalRotation;
        set => LocalRotation = Parent == null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public void LookAt(Vector3 point) => LookAt(point, Vector3.UnitY);
    public void LookAt(Vector3 point, Vector3 up) => Rotation = Facing(point - Position, up);

    /// <summary>The turn that looks along a way. A way without length has none: all zeros, which is drawn like no turn.</summary>
    public static Quaternion Facing(Vector3 way, Vector3 up)
    {
        if (way == Vector3.Zero) return default;
        var z = Vector3.Normalize(way);
        var x = Vector3.Cross(up, z);
        x = Vector3.Normalize(x.LengthSquared() > 1e-9f ? x : Vector3.Cross(MathF.Abs(z.Z) < .9f ? Vector3.UnitZ : Vector3.UnitX, z));
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    Pose? Parent => owner.Parent?.Pose;

    Matrix4x4 FromWorld
    {
        get
        {
            if (Parent == null) return Matrix4x4.Identity;
            Matrix4x4.Invert(Parent.World, out var inverse);
            return inverse;
        }
    }
}
