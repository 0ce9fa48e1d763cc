using System.Numerics;
using Engine;

namespace Halden.Combat.Entities;

/// <summary>Brings an object from a point of the world back to its parent's place, and leaves no garbage.</summary>
public struct Sliding
{
    SceneObject? item;
    Vector3 offset;
    double begun;
    float seconds;

    public void Begin(SceneObject item, Vector3 from, float seconds, double now)
    {
        this.item = item;
        this.seconds = seconds;
        item.Pose.Position = from;
        offset = item.Pose.LocalPosition;
        begun = now;
    }

    public void Advance(double now)
    {
        if (!item.Exists()) return;
        float part = seconds > 0 ? Math.Min((float)(now - begun) / seconds, 1) : 1;
        item.Pose.LocalPosition = offset * (1 - Ease.OutQuad(part));
        if (part == 1) item = null;
    }
}
