using System.Collections.Concurrent;
using System.Numerics;
using Engine;

namespace Halden.Art.Field;

/// <summary>What a time of the year makes of the forest's colours. Each tile has one.</summary>
public sealed class Season
{
    public static readonly Season Summer = new(null), Winter = new(Snow);

    readonly Func<Vector4, Vector4>? colour;
    readonly ConcurrentDictionary<Mesh, Mesh> dressed = [];

    Season(Func<Vector4, Vector4>? colour) => this.colour = colour;

    public Vector4 Paint(Vector4 color) => colour?.Invoke(color) ?? color;
    public Mesh Paint(Mesh mesh) => colour == null ? mesh : mesh.Repaint(colour);

    /// <summary>Paints a plant for this season. All fields share the painted plant.</summary>
    public Mesh Dress(Mesh plant) => colour == null ? plant : dressed.GetOrAdd(plant, Paint);

    /// <summary>Puts snow on whatever is light green; dark needles keep their colour.</summary>
    static Vector4 Snow(Vector4 color)
    {
        float green = Math.Clamp((color.Y - Math.Max(color.X, color.Z) - .14f) * 25, 0, 1), light = Vector4.Dot(color, new(.3f, .59f, .11f, 0));
        return Vector4.Lerp(color, new(new Vector3(.95f, .97f, 1) * (.68f + .4f * light), color.W), green);
    }
}
