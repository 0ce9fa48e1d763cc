using System.Numerics;
using Engine;
using Halden.Art.Effects;
using Halden.Combat.Views;

namespace Halden.Combat.Energy;

public static class EnergyLine
{
    /// <summary>Lays a line from one point of the world to another; its arrows wander along it.</summary>
    /// <param name="side">Its colour.</param>
    /// <param name="existing">Is laid anew and shown again.</param>
    public static Line Create(SceneObject? parent, Vector3 from, Vector3 to, Vector3 side, Line? existing = null)
    {
        var line = existing ?? Marks.EnergyLine(side);
        if (existing == null)
        {
            line.Object.Add(new OffsetMaterialEffect { OffsetSpeedX = 1 });
            line.Object.MoveTo(parent);
        }
        line.Points.Clear();
        line.Points.AddRange(from, to);
        line.Object.Active = true;
        return line;
    }
}
