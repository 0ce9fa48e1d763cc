using System.Reflection;
using Engine;
using Halden.App;
using Quillfen.Stratum.Logging;

namespace Halden.Common;

public static partial class Helper
{
    static readonly Lazy<Type[]> concrete = new(() => [.. Modules().SelectMany(TypesOf).Where(type => !type.IsAbstract)]);

    /// <summary>Every concrete class that can be used as a T, always in the same order.</summary>
    public static IEnumerable<Type> GetTypes<T>() => concrete.Value.Where(type => type.IsAssignableTo(typeof(T)));

    /// <summary>The object with this name directly in the active scene; made on demand, else none when it is missing.</summary>
    public static SceneObject? FindSceneObject(string name, bool create)
    {
        var scenes = TheGame.GetClass<Scenes>();
        return create ? scenes.GetRoot(name) : scenes.FindRoot(name);
    }

    /// <summary>The client and the libraries below it that know the engine.</summary>
    static IEnumerable<Assembly> Modules()
    {
        var client = typeof(Helper).Assembly;
        string engine = typeof(IDefaultBindGlobal).Assembly.GetName().Name!;
        return client.GetReferencedAssemblies().Select(Assembly.Load)
            .Where(module => module.GetReferencedAssemblies().Any(name => name.Name == engine)).Append(client);
    }

    static Type[] TypesOf(Assembly module)
    {
        try
        {
            return module.GetTypes();
        }
        catch (ReflectionTypeLoadException error)
        {
            EngineConsole.LogWarning($"{error} {error.Message}");
            return [];
        }
    }
}
