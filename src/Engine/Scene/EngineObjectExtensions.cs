using Quillfen.Stratum.Utils;

namespace Engine;

public static class EngineObjectExtensions
{
    /// <inheritdoc cref="SceneObjectExtensions.HeirarchyPath"/>
    public static string HierarchyPath(this SceneObject sceneObject) => sceneObject.HeirarchyPath();

    /// <summary>The path of a scene object or of a component's object; the type for all else, and for what is destroyed.</summary>
    public static string NameInScene(this object engineObject)
    {
        ArgumentNullException.ThrowIfNull(engineObject);
        return LiveObjectOf(engineObject)?.HierarchyPath() ?? engineObject.GetType().ReadableName();
    }

    internal static SceneObject? LiveObjectOf(object value) => value switch
    {
        SceneObject { IsDestroyed: false } item => item,
        Component { IsDestroyed: false } component => component.Object,
        _ => null,
    };
}
