using System.Numerics;

namespace Engine;

/// <summary>All that lives in 3D: what is seen, who looks at it, and the light.</summary>
public sealed class World
{
    internal readonly List<Visual> Visuals = [];
    internal readonly List<Camera> Cameras = [];

    /// <summary>Changes whenever something that keeps still comes or goes.</summary>
    internal int Stills;

    /// <summary>The direction to the sun.</summary>
    public Vector3 Sun { get; set; } = Vector3.Normalize(new(-.55f, 1, -.25f));
    public Vector3 Light { get; set; } = new(.905f, .756f, .69f);
    public Vector3 Ambient { get; set; } = new(.709f, .733f, .831f);

    /// <summary>The width of outlines in world units; 0 draws none.</summary>
    public float Outline { get; set; } = .021f;
    public bool HasShadows { get; set; } = true;

    /// <summary>Shows the world in the window, below the interface; null while none does.</summary>
    public Camera? MainCamera => Cameras.Find(static camera => camera.Target == null);
    public bool IsInWindow => MainCamera != null;

    /// <summary>Gathers what a camera sees.</summary>
    /// <param name="still">True for what keeps still, false for all else, null for both.</param>
    public void Collect(Camera camera, MeshList into, bool? still = null)
    {
        camera.Prepare();
        into.Begin(camera);
        var loop = Loop.Current;
        foreach (var visual in Visuals)
            if ((visual.Object.Layer & camera.Sees) != 0 && (still == null || still == visual.IsStill))
                loop.Try(static seen => seen.Visual.Draw(seen.Root), (Visual: visual, Root: new Joint(into, visual.Object.Pose.World, visual.Look)));
        into.Pack();
    }

    internal void Add(Camera camera)
    {
        int place = Cameras.FindIndex(other => other.Order > camera.Order);
        Cameras.Insert(place < 0 ? Cameras.Count : place, camera);
    }
}
