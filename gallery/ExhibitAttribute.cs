namespace Gallery;

/// <summary>
/// Marks a static method that shows something with sample data; its picture gets the name.
/// Parameters are filled from the game's scope. A returned component is shown over the whole stage, else the method shows all by itself.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ExhibitAttribute(string name, params Type[] windows) : Attribute
{
    public string Name { get; } = name;

    /// <summary>The views of the windows that it stands for. Each window of the game is named by one exhibit.</summary>
    public Type[] Windows { get; } = windows;

    /// <summary>Seconds of the game until the picture is taken.</summary>
    public double After { get; init; } = 1;
}
