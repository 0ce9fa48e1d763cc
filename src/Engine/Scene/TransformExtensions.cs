using System.Numerics;

namespace Engine;

/// <summary>Puts scene objects in their places.</summary>
public static class TransformExtensions
{
    /// <summary>Brings the object to whole coordinates, on demand with all below it.</summary>
    public static void RoundPosition(this SceneObject current, bool includeChildren)
    {
        current.Pose.LocalPosition = Vector3.Round(current.Pose.LocalPosition);
        current.Rect.LocalPosition = Vector2.Round(current.Rect.LocalPosition);
        if (!includeChildren) return;
        foreach (var child in current.Children) child.RoundPosition(true);
    }

    /// <summary>Puts the object next to another one, under the same parent; there it keeps its place in the world.</summary>
    public static void SetTransformAfterOrBefore(this SceneObject current, SceneObject target, bool isBefore)
    {
        if (current.Parent != target.Parent) current.MoveTo(target.Parent, keepPlace: true);
        int shift = current.Index < target.Index ? 1 : 0; // Taking the object out moves the target up.
        current.Index = target.Index - shift + (isBefore ? 0 : 1);
    }
}
