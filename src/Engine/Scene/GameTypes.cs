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
}
