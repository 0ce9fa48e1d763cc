using System.Numerics;
using Quillfen.Stratum.Utils;

namespace Engine;

/// <summary>Names scene objects for messages, and puts them in order.</summary>
public static class SceneObjectExtensions
{
    /// <summary>The names from the root down to the object, with slashes between them.</summary>
    public static string HeirarchyPath(this SceneObject sceneObject) => sceneObject.ToString();

    public static string NameInScene(this Component component) =>
        component.Object.IsDestroyed ? component.GetType().ReadableName() : component.Object.HeirarchyPath();

    /// <summary>For things in the scene their place and type, for all else the type.</summary>
    public static string EngineName(this object? value) => value switch
    {
        null => "null",
        SceneObject { IsDestroyed: false } item => $"{item} ({nameof(SceneObject)})",
        Component { Object: { IsDestroyed: false } item } => $"{item} ({value.GetType().ReadableName()})",
        _ => value.GetType().ReadableName(),
    };

    /// <summary>Brings the object to whole coordinates, on demand with all below it.</summary>
    public static void RoundPosition(this SceneObject current, bool includeChildren)
    {
        current.Pose.LocalPosition = Vector3.Round(current.Pose.LocalPosition);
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
