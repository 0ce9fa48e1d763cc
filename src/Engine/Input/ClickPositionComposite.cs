using System.Numerics;

namespace Engine;

/// <summary>A place and a button read as one input: it has the place as its value, and counts only while the button is down.</summary>
/// <param name="position">Of several pointers, the one furthest from the window's corner gives the place.</param>
public sealed class ClickPositionComposite(IReadOnlyList<Pointer> position, Pointer button) : InputComposite
{
    public override Vector2 ReadValue() => position.MaxBy(pointer => pointer.Position.LengthSquared())?.Position ?? Vector2.Zero;

    public override float EvaluateMagnitude() => button.IsDown ? 1 : 0;
}
