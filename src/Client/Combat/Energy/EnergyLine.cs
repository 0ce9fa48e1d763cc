using System.Numerics;
using Engine;

namespace Halden.Combat.Energy;

public static class EnergyLine
{
    /// <summary>Lays a line from one point of the world to another.</summary>
    /// <param name="material">For a line that is a stretched mesh.</param>
    /// <param name="existing">Is laid anew and shown again; without it the factory makes one.</param>
    public static SceneObject Create(
        SceneObject? parent, Vector3 from, Vector3 to, Material? material, SceneObject? existing, LineFactory factory)
    {
        var item = existing ?? factory.Create();
        if (existing == null && parent != null) item.MoveTo(parent);
        item.Active = true;
        if (item.Get<Line>() is { } line)
        {
            line.Points.Clear();
            line.Points.AddRange(from, to);
        }
        else Stretch(item, from, to, material);
        return item;
    }

    /// <summary>The mesh is one unit long along its x axis.</summary>
    static void Stretch(SceneObject item, Vector3 from, Vector3 to, Material? material)
    {
        item.Pose.Position = (from + to) / 2;
        item.Pose.Rotation = Pose.Facing(Vector3.Cross(to - from, Vector3.UnitY), Vector3.UnitY);
        item.Pose.LocalScale = new(Vector3.Distance(from, to), 2, 2);
        if (material is { } look) item.GetBelow<Visual>().First().Material = look;
    }
}
