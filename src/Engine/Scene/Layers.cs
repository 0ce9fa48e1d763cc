namespace Engine;

/// <summary>Which cameras see an object: those that look at its layer.</summary>
[Flags]
public enum Layers
{
    World = 1,
    /// <summary>Shown alone, in a picture within the interface.</summary>
    Preview = 2,
}
