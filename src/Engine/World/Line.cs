using System.Numerics;

namespace Engine;

/// <summary>A flat band through points of the world, with marks that repeat along it.</summary>
/// <param name="band">One unit long and wide, its length along x; stretched from point to point.</param>
/// <param name="mark">Of the same size, drawn as large as the band is wide.</param>
public sealed class Line(Mesh band, Mesh? mark = null) : Visual
{
    public List<Vector3> Points { get; } = [];
    public float Width { get; set; } = .17f;
    public float Step { get; set; } = .42f;
    /// <summary>How far the marks have wandered, in steps along the band and in widths across it. Whole numbers look alike.</summary>
    public Vector2 Offset { get; set; }
    public Appearance Marks = Appearance.Plain;

    protected internal override void Draw(Joint root)
    {
        for (int i = 1; i < Points.Count; i++) Draw(root.List, Points[i - 1], Points[i]);
    }

    void Draw(MeshList list, Vector3 from, Vector3 to)
    {
        var way = to - from;
        float length = way.Length(), yaw = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)) - 90;
        if (length == 0) return;
        var middle = (from + to) / 2;
        list.Add(band, Matrix4x4.CreateScale(length, 1, Width) * Shape.Place(middle.X, middle.Y, middle.Z, yaw), Look);
        if (mark == null) return;
        var aside = Vector3.Cross(way / length, Vector3.UnitY) * Width * (Offset.Y - MathF.Round(Offset.Y));
        for (float done = (Offset.X - MathF.Floor(Offset.X)) * Step; done < length; done += Step)
        {
            var at = from + aside + way * (done / length);
            list.Add(mark, Matrix4x4.CreateScale(Width, 1, Width) * Shape.Place(at.X, at.Y, at.Z, yaw), Marks);
        }
    }
}
