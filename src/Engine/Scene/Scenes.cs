namespace Engine;

/// <summary>
/// The scenes that are loaded, each an object of its own. One scene replaces all others or stands beside them.
/// </summary>
public sealed class Scenes(SceneObject root)
{
    readonly List<SceneObject> loaded = [];

    /// <summary>The scene that replaced the others last; null before the first.</summary>
    public SceneObject? Active { get; private set; }

    /// <summary>What hangs here survives every change.</summary>
    public SceneObject Lasting => root;

    /// <summary>Raised when a scene and all below it live.</summary>
    public event Action<SceneObject>? Loaded;

    /// <summary>Destroys every loaded scene, then begins a new one.</summary>
    /// <param name="name">The template "scenes/NAME" fills the scene; without one it begins empty.</param>
    /// <param name="scope">Fills the components of the scene.</param>
    public SceneObject Replace(string name, Scope? scope = null)
    {
        foreach (var scene in loaded) scene.Destroy();
        loaded.Clear();
        Active = new(name) { Scope = scope };
        return Load(Active);
    }

    public SceneObject Add(string name, Scope? scope = null) => Load(new(name) { Scope = scope });

    /// <summary>The object directly below the active scene with exactly this name.</summary>
    public SceneObject? FindRoot(string name) => Active?.Children.FirstOrDefault(item => item.Name == name);

    /// <summary>The same; it is made when it is missing.</summary>
    public SceneObject GetRoot(string name)
    {
        var scene = Active ?? throw new InvalidOperationException($"No scene holds {name}.");
        if (FindRoot(name) is { } found) return found;
        var made = new SceneObject(name);
        scene.Add(made);
        return made;
    }

    SceneObject Load(SceneObject scene)
    {
        string key = $"scenes/{scene.Name}";
        if (Template.Exists(key)) scene.Add(Template.Make<Component>(key)!);
        loaded.Add(scene);
        root.Add(scene);
        Loaded?.Invoke(scene);
        return scene;
    }
}
