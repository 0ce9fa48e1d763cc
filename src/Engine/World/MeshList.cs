using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One object that shows a mesh, as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
struct Instance
{
    public Vector4 X, Y, Z, Tint, State;
}

/// <summary>Everything that one camera shows in one frame, gathered by matter and mesh.</summary>
public sealed class MeshList
{
    readonly Stack<List<Instance>> spare = [];

    internal readonly Dictionary<Mesh, List<Instance>>[] Matters = [[], [], [], [], []];

    /// <summary>All objects in the order of drawing, and the place of each matter's first one.</summary>
    internal Instance[] Packed = new Instance[1024];
    internal readonly int[] First = new int[5];

    public Camera Camera { get; private set; } = null!;
    public int Count { get; private set; }

    public void Add(Mesh mesh, in Matrix4x4 place, in Appearance look)
    {
        ref var all = ref CollectionsMarshal.GetValueRefOrAddDefault(Matters[(int)look.Matter], mesh, out _);
        all ??= spare.TryPop(out var list) ? list : [];
        all.Add(new()
        {
            X = new(place.M11, place.M21, place.M31, place.M41),
            Y = new(place.M12, place.M22, place.M32, place.M42),
            Z = new(place.M13, place.M23, place.M33, place.M43),
            Tint = new(look.Side, look.Alpha),
            State = new(look.Flash, look.Frost, look.Shine, look.Outline),
        });
        Count++;
    }

    /// <summary>The corners of all meshes, where they stand in the world.</summary>
    public IEnumerable<Vector3> Corners() =>
        from meshes in Matters
        from shown in meshes
        from item in shown.Value
        from corner in shown.Key.Vertices
        let at = new Vector4(corner.Position, 1)
        select new Vector3(Vector4.Dot(item.X, at), Vector4.Dot(item.Y, at), Vector4.Dot(item.Z, at));

    /// <summary>The part of the picture that is filled, in pixels: its lower left and its upper right corner.</summary>
    public (Vector2 Low, Vector2 High) Extent()
    {
        Vector2[] pixels = [.. Corners().Select(Camera.ToPixels)];
        return (pixels.Aggregate(Vector2.PositiveInfinity, Vector2.Min), pixels.Aggregate(Vector2.NegativeInfinity, Vector2.Max));
    }

    internal void Pack()
    {
        if (Count > Packed.Length) Packed = new Instance[Count * 2];
        int place = 0;
        for (int matter = 0; matter < First.Length; matter++)
        {
            First[matter] = place;
            foreach (var all in Matters[matter].Values)
            {
                CollectionsMarshal.AsSpan(all).CopyTo(Packed.AsSpan(place));
                place += all.Count;
            }
        }
    }

    internal void Begin(Camera camera)
    {
        Camera = camera;
        Count = 0;
        foreach (var meshes in Matters)
        {
            foreach (var list in meshes.Values)
            {
                list.Clear();
                spare.Push(list);
            }
            meshes.Clear();
        }
    }
}
