namespace Quillfen.Stratum.Utils.GUIHelper;

/// <summary>Asks tools that list an object's components to leave this class out.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HideClassInInspectorAttribute : Attribute;
