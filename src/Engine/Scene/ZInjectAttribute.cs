namespace Engine;

/// <summary>Marks a field that the container fills, with the object bound for the field's type.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ZInjectAttribute : Attribute;
