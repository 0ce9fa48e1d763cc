/*
 * Calls methods and reads or writes fields and properties that are known only by name. The public
 * methods go through three lookups at the end, which turn a member that isn't found into an
 * exception instead of a null. The hooks all pass through Send, which searches the target's
 * runtime type. Nothing is cached, so each call searches again.
 */
using System.Reflection;

namespace Quillfen.Stratum.Utils;

/// <summary>Reaches members by name, also those that are not public.</summary>
public static class RuntimeReflection
{
    /// <summary>
    /// With these flags a search also finds inherited members, except the private ones of a base
    /// class.
    /// </summary>
    const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    /// <summary>
    /// Inherited static fields are not found with these flags, so the type given must be the one
    /// that declares the field.
    /// </summary>
    const BindingFlags shared = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// An exception thrown inside the method arrives wrapped in a TargetInvocationException. Two
    /// overloads of the same name make the search itself throw, since no parameter types are given.
    /// </summary>
    public static object? InvokeMethod(Type type, object target, string name, params object?[] arguments) => Method(type, name).Invoke(target, arguments);

    // The hooks of an object's life.
    public static void InvokeCreated(object target) => Send(target, "Created");
    public static void InvokeStarted(object target) => Send(target, "Started");
    public static void InvokeTick(object target) => Send(target, "Tick");
    public static void InvokePhysicsTick(object target) => Send(target, "PhysicsTick");
    public static void InvokeEnabled(object target) => Send(target, "Enabled");
    public static void InvokeDisabled(object target) => Send(target, "Disabled");
    public static void InvokeDestroyed(object target) => Send(target, "Destroyed");
    public static void InvokeQuitting(object target) => Send(target, "Quitting");

    // The hooks of a contact between two bodies.
    public static void InvokeTriggerEntered(object target, object contact) => Send(target, "TriggerEntered", contact);
    public static void InvokeTriggerStayed(object target, object contact) => Send(target, "TriggerStayed", contact);
    public static void InvokeTriggerExited(object target, object contact) => Send(target, "TriggerExited", contact);
    public static void InvokeCollisionEntered(object target, object contact) => Send(target, "CollisionEntered", contact);
    public static void InvokeCollisionStayed(object target, object contact) => Send(target, "CollisionStayed", contact);
    public static void InvokeCollisionExited(object target, object contact) => Send(target, "CollisionExited", contact);

    public static T? GetField<T>(object target, string name) => GetField<T>(target.GetType(), target, name);
    /// <summary>
    /// Passing the type apart from the target allows a base class to be named, whose private fields
    /// a search from the target's own type would miss. The cast unboxes, so a value type must match
    /// exactly: an int field can't be read as long.
    /// </summary>
    public static T? GetField<T>(Type type, object target, string name) => (T?)Field(type, name, own).GetValue(target);
    public static T? GetProperty<T>(object target, string name) => GetProperty<T>(target.GetType(), target, name);
    public static T? GetProperty<T>(Type type, object target, string name) => (T?)Property(type, name).GetValue(target);

    public static void SetField(object target, string name, object? value) => Field(target.GetType(), name, own).SetValue(target, value);
    public static void SetProperty(Type type, object target, string name, object? value) => Property(type, name).SetValue(target, value);
    public static void SetStaticField(Type type, string name, object? value) => Field(type, name, shared).SetValue(null, value);

    /// <summary>
    /// The array is handed on as the argument list itself, so a hook without a contact is called
    /// with no arguments. A target that lacks the hook throws MissingMethodException.
    /// </summary>
    static void Send(object target, string hook, params object[] arguments) => InvokeMethod(target.GetType(), target, hook, arguments);

    static MethodInfo Method(Type type, string name) => type.GetMethod(name, own) ?? throw new MissingMethodException(type.Name, name);
    static FieldInfo Field(Type type, string name, BindingFlags flags) => type.GetField(name, flags) ?? throw new MissingFieldException(type.Name, name);
    static PropertyInfo Property(Type type, string name) => type.GetProperty(name, own) ?? throw new MissingMemberException(type.Name, name);
}
