using System.Numerics;

namespace Engine;

/// <summary>Everything that one camera shows in one frame, gathered by matter and mesh.</summary>
public sealed class MeshList
{
    internal readonly List<Mesh>[] Used = [[], [], [], [], []];

    public Camera Camera { get; private set; } = null!;
    public int Count { get; private set; }

    public void Add(Mesh mesh, in Matrix4x4 place, in Appearance look)
    {
        var queue = mesh.Queue[(int)look.Matter];
        if (queue.Count == 0) Used[(int)look.Matter].Add(mesh);
        queue.Add(new()
        {
            X = new(place.M11, place.M21, place.M31, place.M41), Y = new(place.M12, place.M22, place.M32, place.M42), Z = new(place.M13, place.M23, place.M33, place.M43),
            Tint = new(look.Side, look.Alpha), State = new(look.Flash, look.Frost, look.Shine, look.Outline),
        });
        Count++;
    }

    internal void Begin(Camera camera)
    {
        (Camera, Count) = (camera, 0);
        for (int matter = 0; matter < Used.Length; matter++)
        {
            foreach (var mesh in Used[matter]) mesh.Queue[matter].Clear();
            Used[matter].Clear();
        }
    }
}
