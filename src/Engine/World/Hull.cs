using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The outline of a shape: its triangles turned inside out, whose corners move along smoothed normals when they are drawn.
/// Solids as small as an eye go without; nobody would see their lines.
/// </summary>
sealed class Hull
{
    const float smallest = .18f;

    readonly Dictionary<Vector3, int> numbers = [];
    readonly List<Corner> corners = [];

    struct Corner
    {
        public Vector3 Position, Normal, Low, High;
        public uint Traits;
        /// <summary>
        /// Another corner of the same solid. Following it leads to the one that stands for the whole solid, which names itself.
        /// </summary>
        public int Solid;
    }

    public static IEnumerable<Vertex> Of(List<Vertex> body)
    {
        var hull = new Hull();
        var triangles = body.ConvertAll(hull.Find);
        for (int i = 0; i < triangles.Count; i += 3)
        {
            hull.Join(triangles[i], triangles[i + 1]);
            hull.Join(triangles[i], triangles[i + 2]);
        }
        for (int i = 0; i < triangles.Count; i += 3)
        {
            var solid = hull.corners[hull.SolidOf(triangles[i])];
            if ((solid.High - solid.Low).Length() < smallest) continue;
            foreach (int corner in (int[])[triangles[i], triangles[i + 2], triangles[i + 1]])
            {
                var position = hull.corners[corner].Position;
                var normal = hull.corners[corner].Normal;
                uint traits = hull.corners[corner].Traits;
                yield return new(position, Vector3.UnitY, normal.LengthSquared() > 1e-6f ? Vector3.Normalize(normal) : Vector3.UnitY, 0xFF000000, traits);
            }
        }
    }

    /// <summary>The corner at a vertex's place, with its normal added.</summary>
    int Find(Vertex vertex)
    {
        var place = new Vector3(MathF.Round(vertex.Position.X * 2048), MathF.Round(vertex.Position.Y * 2048), MathF.Round(vertex.Position.Z * 2048)) / 2048;
        if (!numbers.TryGetValue(place, out int number))
        {
            number = corners.Count;
            numbers[place] = number;
            corners.Add(new() { Position = place, Low = place, High = place, Solid = number });
        }
        ref var corner = ref CollectionsMarshal.AsSpan(corners)[number];
        corner.Normal += vertex.Normal;
        corner.Traits = vertex.Traits;
        return number;
    }

    int SolidOf(int corner)
    {
        while (corners[corner].Solid != corner) corner = corners[corner].Solid;
        return corner;
    }

    void Join(int a, int b)
    {
        (a, b) = (SolidOf(a), SolidOf(b));
        if (a == b) return;
        var all = CollectionsMarshal.AsSpan(corners);
        all[b].Solid = a;
        all[a].Low = Vector3.Min(all[a].Low, all[b].Low);
        all[a].High = Vector3.Max(all[a].High, all[b].High);
    }
}
