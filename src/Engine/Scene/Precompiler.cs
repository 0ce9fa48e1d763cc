using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Most of a window's first opening is spent on compiling its code. This does it ahead, on any thread.</summary>
static class Precompiler
{
    const BindingFlags declared = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static
        | BindingFlags.Public | BindingFlags.NonPublic;

    public static void CompileWidgets()
    {
        foreach (var type in GameTypes.All.Where(type => type.IsAssignableTo(typeof(Widget)))) Compile(type);
    }

    /// <summary>The nested types hold its lambdas and the bodies of its async methods.</summary>
    static void Compile(Type type)
    {
        if (type.ContainsGenericParameters || type.IsAssignableTo(typeof(Delegate))) return;
        foreach (var method in type.GetMethods(declared).Where(method => !method.IsAbstract && !method.IsGenericMethod))
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
        foreach (var nested in type.GetNestedTypes(declared)) Compile(nested);
    }
}
