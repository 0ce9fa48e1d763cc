using System.Collections.Concurrent;
using System.Reflection;

namespace Quillfen.Kinlay.Common;

/// <summary>Makes objects of classes that a build may lack, by their names. What is not there gives null.</summary>
public static class TypesUtils
{
    static readonly ConcurrentDictionary<string, Assembly> assemblies = [];

    /// <param name="name">Null is the library's own.</param>
    /// <param name="throwIfMissing">Has no effect.</param>
    public static Assembly? GetAssemblyByName(string? name, bool throwIfMissing = false)
    {
        if (name == null) return typeof(TypesUtils).Assembly;
        if (assemblies.TryGetValue(name, out var known)) return known;
        var found = AppDomain.CurrentDomain.GetAssemblies().SingleOrDefault(assembly => assembly.GetName().Name == name);
        return found == null ? null : assemblies.GetOrAdd(name, found);
    }

    /// <param name="assembly">Null is all that are loaded.</param>
    public static Type? AssemblyGetType(string className, string? nameSpace, Assembly? assembly)
    {
        string fullName = nameSpace == null ? className : $"{nameSpace}.{className}";
        Assembly[] searched = assembly == null ? AppDomain.CurrentDomain.GetAssemblies() : [assembly];
        return searched.Select(one => one.GetType(fullName)).FirstOrDefault(type => type != null);
    }

    /// <param name="assemblyName">Null is all that are loaded.</param>
    public static Type? AssemblyGetType(string className, string? nameSpace, string? assemblyName)
    {
        if (assemblyName == null) return AssemblyGetType(className, nameSpace, assembly: null);
        return GetAssemblyByName(assemblyName) is { } assembly ? AssemblyGetType(className, nameSpace, assembly) : null;
    }

    public static T? AssemblyCreateObjectOfType<T>(Type? type, params object?[] arguments) where T : class =>
        type == null ? null : (T?)Activator.CreateInstance(type, arguments);

    public static T? AssemblyCreateObjectOfType<T>(string className, string? nameSpace, string? assemblyName, params object?[] arguments)
        where T : class => AssemblyCreateObjectOfType<T>(AssemblyGetType(className, nameSpace, assemblyName), arguments);
}
