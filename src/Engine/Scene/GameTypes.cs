using System.Reflection;

namespace Engine;

/// <summary>All types of the assemblies that use the engine, for what is found by a mark on it.</summary>
static class GameTypes
{
    static readonly string engine = typeof(GameTypes).Assembly.GetName().Name!;

    public static IEnumerable<Type> All =>
        from assembly in AppDomain.CurrentDomain.GetAssemblies()
        where !assembly.IsDynamic && assembly.GetReferencedAssemblies().Any(name => name.Name == engine)
        from type in assembly.GetTypes()
        select type;

    /// <summary>All static methods that carry a mark, by the folder whose keys they know.</summary>
    public static Dictionary<string, TCall> Methods<TMark, TCall>(Func<TMark, string> folder) where TMark : Attribute where TCall : Delegate =>
        (from type in All
         from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
         let mark = method.GetCustomAttribute<TMark>()
         where mark != null
         select (folder(mark), method.CreateDelegate<TCall>())).ToDictionary();

    /// <summary>"models/duck" is duck in the folder models.</summary>
    public static (string Folder, string Name) Split(string key)
    {
        int slash = key.LastIndexOf('/') + 1;
        return (key[..Math.Max(0, slash - 1)], key[slash..]);
    }
}
