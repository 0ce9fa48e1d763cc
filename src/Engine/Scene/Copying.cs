using System.Reflection;

namespace Engine;

/// <summary>
/// Copies scene objects. Each component is made anew, and so builds its own parts; then it takes over the original's
/// public settings. Listeners, tweens and private state stay with the original.
/// </summary>
public static class Copying
{
    const BindingFlags settings = BindingFlags.Instance | BindingFlags.Public;

    /// <summary>The copy stands nowhere yet and no hook has run.</summary>
    public static SceneObject Copy(this SceneObject origin)
    {
        var copy = origin.Parts is [var first, ..] ? first.MakeAnother().Object : new(origin.Name);
        Match(origin, copy);
        return copy;
    }

    /// <summary>Calls the shortest constructor with what the original keeps under the names of its parameters, else with their defaults.</summary>
    internal static Component Construct(Component origin)
    {
        var constructor = origin.GetType().GetConstructors().MinBy(one => one.GetParameters().Length) ?? throw Refusal();
        return (Component)constructor.Invoke([.. constructor.GetParameters().Select(Argument)]);

        object? Argument(ParameterInfo parameter)
        {
            if (IsSetting(parameter.ParameterType) && FindKept(origin.GetType(), parameter) is { } field) return field.GetValue(origin);
            return parameter.HasDefaultValue ? parameter.DefaultValue : throw Refusal();
        }

        NotSupportedException Refusal() =>
            new($"A {origin.GetType().Name} cannot be copied: it does not override {nameof(Component.MakeAnother)}.");
    }

    /// <summary>The compiler names the fields of properties and of captured parameters "&lt;name&gt;" and a suffix.</summary>
    static FieldInfo? FindKept(Type type, ParameterInfo parameter) =>
        type.GetFields(settings | BindingFlags.NonPublic).FirstOrDefault(field =>
            field.FieldType.IsAssignableTo(parameter.ParameterType)
            && field.Name.TrimStart('<').Split('>')[0].Equals(parameter.Name, StringComparison.OrdinalIgnoreCase));

    static void Match(SceneObject origin, SceneObject copy)
    {
        for (int i = 0; i < origin.Parts.Count; i++)
        {
            if (i == copy.Parts.Count) copy.Add(origin.Parts[i].MakeAnother());
            TakeSettings(origin.Parts[i], copy.Parts[i]);
        }
        foreach (var gone in copy.Below.Skip(origin.Below.Count).ToArray()) gone.Destroy();
        for (int i = 0; i < origin.Below.Count; i++)
        {
            if (i < copy.Below.Count) Match(origin.Below[i], copy.Below[i]);
            else copy.Add(origin.Below[i].Copy());
        }
        copy.Name = origin.Name;
        copy.Tag = origin.Tag;
        copy.Layer = origin.Layer;
        copy.Active = origin.Active;
        copy.Scope = origin.Scope;
        copy.Rect.TakePlaceOf(origin.Rect);
        copy.Pose.LocalPosition = origin.Pose.LocalPosition;
        copy.Pose.LocalRotation = origin.Pose.LocalRotation;
        copy.Pose.LocalScale = origin.Pose.LocalScale;
    }

    static void TakeSettings(Component origin, Component copy)
    {
        var type = origin.GetType();
        if (copy.GetType() != type) throw new NotSupportedException($"{origin.Object} cannot be copied: its parts have been rearranged.");
        foreach (var field in type.GetFields(settings))
            if (!field.IsInitOnly && IsSetting(field.FieldType)) field.SetValue(copy, field.GetValue(origin));
        foreach (var property in type.GetProperties(settings))
        {
            if (property is not { CanRead: true, SetMethod.IsPublic: true } || !IsSetting(property.PropertyType)) continue;
            object? value = property.GetValue(origin);
            if (!Equals(value, property.GetValue(copy))) property.SetValue(copy, value);
        }
    }

    /// <summary>
    /// Whether a copy may take over values of this type. Objects, components and listeners would lead back to the original.
    /// </summary>
    static bool IsSetting(Type type) =>
        type.IsArray ? IsSetting(type.GetElementType()!) : !LeadsBack(type);

    static bool LeadsBack(Type type) =>
        type.IsAssignableTo(typeof(Component)) || type.IsAssignableTo(typeof(Delegate))
        || type == typeof(SceneObject) || type == typeof(RectTransform);
}
