using System.Numerics;
using Engine;
using Halden.App;

namespace Halden.Ui.Components;

/// <summary>Tells a tap on the battlefield from one on the interface over it.</summary>
public static class CustomInputSystem
{
    public static bool IsOverUI() => TheGame.GetClass<Pointers>()[Pointer.Mouse].Hit != null;

    /// <param name="screenPos">In pixels from the window's lower left corner.</param>
    public static bool InScreenSpace(Vector2 screenPos)
    {
        var size = TheGame.GetClass<Screen>().Pixels;
        return screenPos.X > 0 && screenPos.Y > 0 && screenPos.X < size.X && screenPos.Y < size.Y;
    }

    public static bool IsNotOverUIAndInScreenSpace(Vector2 screenPos) => !IsOverUI() && InScreenSpace(screenPos);
}
