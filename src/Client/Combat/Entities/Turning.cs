using System.Numerics;
using Engine;

namespace Halden.Combat.Entities;

/// <summary>
/// Turns an object about the vertical axis. It may be given another way in every frame: it then follows softly, and leaves no garbage.
/// </summary>
public struct Turning
{
    SceneObject item;
    Quaternion from, to;
    double begun;
    float seconds;

    public void Begin(SceneObject item, Vector2 way, Vector3 up, float seconds, double now)
    {
        if (way == Vector2.Zero) return;
        this.item = item;
        this.seconds = seconds;
        begun = now;
        from = item.Pose.Rotation;
        to = Pose.Facing(new(way.X, 0, way.Y), up);
    }

    public void Advance(double now)
    {
        if (!item.Exists()) return;
        float part = seconds > 0 ? Math.Min((float)(now - begun) / seconds, 1) : 1;
        item.Pose.Rotation = Quaternion.Slerp(from, to, Ease.OutQuad(part));
        if (part == 1) item = null!;
    }
}
