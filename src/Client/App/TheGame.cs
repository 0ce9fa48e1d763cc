using Engine;

namespace Halden.App;

/// <summary>Reaches the singletons for code that is not injected: those of the battle while there is one, else those of the application.</summary>
public static class TheGame
{
    // Each thread may play a game of its own; so tests run side by side.
    [ThreadStatic]
    public static Scope? globalProjectContainer, gameContainer;

    static Scope Current => gameContainer ?? globalProjectContainer ?? throw new InvalidOperationException("The application's scope is not installed yet.");

    public static T GetClass<T>() where T : class => Current.Get<T>();

    /// <summary>None when nothing is bound for the type.</summary>
    public static T? TryGetClass<T>() where T : class => Current.TryGet<T>();

    /// <summary>Fills the [ZInject] fields of an object that the container did not make.</summary>
    public static void Inject(object target) => Current.Fill(target);

    /// <summary>Makes a template under a parent, with every component in it filled.</summary>
    public static T InstantiateBlueprint<T>(string template, SceneObject? parent) where T : Component =>
        Assetry.InstantiateSync<T>(template, parent, Current);
}
