using System.Numerics;

namespace Halden.Art.Road;

/// <summary>Where things lie on the survival road. It leads along z; the tops of the wooden feet are at height 0.</summary>
public static class RoadLayout
{
    public const int Places = 6;
    public const float Spacing = 7, FootRadius = 2.75f, Lawn = -.55f;
    /// <summary>From the middle to the edge of the picture, and from its lowest to its highest end.</summary>
    public const float HalfWidth = 7.4f, Start = -10, End = 45;
    const float aside = 2.8f;

    /// <summary>Left and right in turn.</summary>
    public static Vector3 Place(int index) => new(PathAt(index * Spacing), 0, index * Spacing);

    /// <summary>The x of the path's middle.</summary>
    public static float PathAt(float z) => -aside * MathF.Cos(z / Spacing * MathF.PI);

    /// <summary>How far a point is from the path's middle and from the rims of the feet, whichever is nearer.</summary>
    public static float Clearance(float x, float z)
    {
        var point = new Vector3(x, 0, z);
        float nearest = float.PositiveInfinity;
        for (int i = 0; i < Places; i++) nearest = Math.Min(nearest, Vector3.Distance(point, Place(i)) - FootRadius + .7f);
        for (float along = z - 3; along <= Math.Min(z + 3, Place(Places - 1).Z); along += .5f)
            nearest = Math.Min(nearest, Vector3.Distance(point, new(PathAt(along), 0, along)));
        return nearest;
    }
}
