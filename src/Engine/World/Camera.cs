using System.Numerics;

namespace Engine;

/// <summary>
/// Looks along its object's z and shows what it sees in the window or in a texture.
/// Pixels count from the lower left corner, y upwards.
/// </summary>
/// <param name="order">Cameras draw from low to high.</param>
public sealed class Camera(int order = 0) : Component
{
    /// <summary>How far an orthographic camera sees, behind itself too, so that its distance does not matter.</summary>
    const float reach = 80;
    const float near = .3f, far = 200;

    [ZInject] readonly World world = null!;
    [ZInject] readonly Screen screen = null!;

    public int Order { get; } = order;
    public Layers Sees { get; set; } = Layers.World;
    public bool IsOrthographic { get; set; } = true;
    /// <summary>Half the height of an orthographic picture, in world units.</summary>
    public float Size { get; set; } = 5;
    /// <summary>Degrees from the lower to the upper edge of a perspective picture.</summary>
    public float FieldOfView { get; set; } = 60;
    public bool HasOutlines { get; set; } = true;

    /// <summary>Outlines are drawn this many times as wide as the world's usual ones.</summary>
    public float OutlineScale { get; set; } = 1;
    /// <summary>Null: the window.</summary>
    public RenderTexture? Target { get; set; }
    /// <summary>When set, it gets the depth of each picture. It ends with the camera.</summary>
    public DepthTexture? Depth { get; set; }
    /// <summary>What shows where nothing stands. Alpha 0 leaves a texture clear there.</summary>
    public Vector4 Background { get; set; }

    Matrix4x4 seen;
    float zoom;

    public Vector2 Pixels => Target?.Pixels ?? screen.Pixels;

    /// <summary>From the world to clip space. The world is left-handed, so Raylib's own cameras would mirror it.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            var pose = Object.Pose.World;
            var x = Vector3.Normalize(new(pose.M11, pose.M12, pose.M13));
            var y = Vector3.Normalize(new(pose.M21, pose.M22, pose.M23));
            var z = Vector3.Normalize(new(pose.M31, pose.M32, pose.M33));
            var at = pose.Translation;
            Matrix4x4 toCamera = new(
                x.X, y.X, z.X, 0,
                x.Y, y.Y, z.Y, 0,
                x.Z, y.Z, z.Z, 0,
                -Vector3.Dot(at, x), -Vector3.Dot(at, y), -Vector3.Dot(at, z), 1);
            return toCamera * Projection;
        }
    }

    /// <summary>Whether a thing of this size can be in the picture.</summary>
    public bool Shows(Vector3 point, float size)
    {
        var clip = Vector4.Transform(point, seen);
        float margin = size * zoom;
        return MathF.Abs(clip.X) < clip.W + margin && MathF.Abs(clip.Y) < clip.W + margin;
    }

    /// <summary>The pixel at which a point is seen.</summary>
    public Vector2 ToPixels(Vector3 point)
    {
        var clip = Vector4.Transform(point, Matrix);
        return (new Vector2(clip.X, clip.Y) / clip.W + Vector2.One) / 2 * Pixels;
    }

    /// <summary>The point of the ground under a pixel.</summary>
    public Vector3 ToGround(Vector2 pixel)
    {
        Matrix4x4.Invert(Matrix, out var toWorld);
        var place = pixel / Pixels * 2 - Vector2.One;
        Vector3 start = Unproject(-1), end = Unproject(1);
        return Vector3.Lerp(start, end, start.Y / (start.Y - end.Y));

        Vector3 Unproject(float depth)
        {
            var point = Vector4.Transform(new Vector4(place, depth, 1), toWorld);
            return point.AsVector3() / point.W;
        }
    }

    /// <summary>A length as a part of the picture's height; in perspective that of a thing one unit away.</summary>
    internal float PartOf(float length) => length / 2 / (IsOrthographic ? Size : MathF.Tan(float.DegreesToRadians(FieldOfView) / 2));

    /// <summary>Calculates, once a frame, what is then needed for each object.</summary>
    internal void Prepare()
    {
        seen = Matrix;
        zoom = PartOf(1) * 2 * Math.Max(1, Pixels.Y / Pixels.X);
    }

    protected override void Destroyed() => Depth?.Dispose();

    private protected override void Switched(bool on)
    {
        if (on) world.Add(this);
        else world.Cameras.Remove(this);
    }

    Matrix4x4 Projection
    {
        get
        {
            float aspect = Pixels.X / Pixels.Y;
            if (IsOrthographic) return new(1 / (Size * aspect), 0, 0, 0, 0, 1 / Size, 0, 0, 0, 0, 1 / reach, 0, 0, 0, 0, 1);
            float zoom = 1 / MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
            return new(zoom / aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0, -2 * far * near / (far - near), 0);
        }
    }
}
