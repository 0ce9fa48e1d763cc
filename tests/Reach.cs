using System.Numerics;
using Engine;

namespace Tests;

/// <summary>What the mouse can get at.</summary>
static class Reach
{
    public static SceneObject[] WithinReach<T>(this HeadlessGame game) where T : class =>
        [.. game.Root.GetBelow<T>().OfType<Component>().Select(handler => handler.Object).Distinct().Where(game.Reaches)];

    public static bool CanClick(this HeadlessGame game, string name) => game.TrySee(name) is { } item && game.Reaches(item);

    /// <summary>Its middle is in the window, and nothing else covers it.</summary>
    public static bool Reaches(this HeadlessGame game, SceneObject item)
    {
        var middle = game.MiddleOf(item);
        if (middle != Vector2.Clamp(middle, Vector2.Zero, game.App.Screen.Pixels)) return false;
        for (var hit = game.App.Screen.Hit(middle)?.Object; hit != null; hit = hit.Parent)
            if (hit == item) return true;
        return false;
    }

    /// <summary>Clicks where each of them stands now, with no frame in between, as a quick hand does on a slow machine.</summary>
    public static void ClickWithinFrame(this HeadlessGame game, params string[] names)
    {
        foreach (var middle in Array.ConvertAll(names, name => game.MiddleOf(game.See(name))))
        {
            game.App.Pointers.Down(Pointer.Mouse, middle);
            game.App.Pointers.Up(Pointer.Mouse, middle);
        }
    }

    /// <summary>Clicks on at one spot, whatever comes to lie there.</summary>
    public static void ClickQuickly(this HeadlessGame game, string name, int times)
    {
        var middle = game.MiddleOf(game.See(name));
        for (int click = 0; click < times; click++)
        {
            game.App.Pointers.Down(Pointer.Mouse, middle);
            game.Run();
            game.App.Pointers.Up(Pointer.Mouse, middle);
            game.Run(.1);
        }
    }

    public static Vector2 MiddleOf(this HeadlessGame game, SceneObject item) =>
        game.App.Screen.ToPixels((item.Rect.Corner(0) + item.Rect.Corner(2)) / 2);
}
