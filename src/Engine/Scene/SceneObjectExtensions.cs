using Quillfen.Stratum.Utils;

namespace Engine;

/// <summary>Names scene objects for messages.</summary>
public static class SceneObjectExtensions
{
    /// <summary>The names from the root down to the object, with slashes between them.</summary>
    public static string HeirarchyPath(this SceneObject sceneObject) => sceneObject.ToString();

    /// <summary>For things in the scene their place and type, for all else the type.</summary>
    public static string EngineName(this object? value)
    {
        if (value == null) return "null";
        string type = value.GetType().ReadableName();
        return EngineObjectExtensions.LiveObjectOf(value) is { } item ? $"{item} ({type})" : type;
    }
}
