namespace Halden.Scenarios.Steps;

/// <summary>Marks a step that shows nothing, and so need not wait for the splash and the loading window.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class IgnoreLoaderAttribute : Attribute;
