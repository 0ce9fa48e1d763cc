using System.Numerics;

namespace Engine;

/// <summary>Several controls read as one input. Each kind is known by the name of its class, so that data can ask for it.</summary>
public abstract class InputComposite
{
    public abstract Vector2 ReadValue();

    /// <summary>How strongly it is actuated, from 0 to 1.</summary>
    public abstract float EvaluateMagnitude();

    /// <param name="controls">As the kind's constructor takes them.</param>
    public static InputComposite Create(string name, params object[] controls)
    {
        var kind = typeof(InputComposite).Assembly.GetTypes().FirstOrDefault(type => type.Name == name && type.IsSubclassOf(typeof(InputComposite)))
            ?? throw new ArgumentException($"There is no input composite '{name}'");
        return (InputComposite)Activator.CreateInstance(kind, controls)!;
    }
}
