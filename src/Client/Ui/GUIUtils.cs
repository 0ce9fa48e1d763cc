using System.Globalization;
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Halden.Ui;

/// <summary>Helpers for rectangles, colours and numbers.</summary>
public static class GUIUtils
{
    public enum ScreenPart { LeftUp, RightUp, LeftDown, RightDown }

    /// <summary>The end of its parent from which a rectangle keeps a distance.</summary>
    public enum Slouch { Beginning, Center, Ending }

    public static void SetLeft(this RectTransform rect, float left) => rect.OffsetMin = rect.OffsetMin with { X = left };
    public static void SetBottom(this RectTransform rect, float bottom) => rect.OffsetMin = rect.OffsetMin with { Y = bottom };
    public static void SetRight(this RectTransform rect, float right) => rect.OffsetMax = rect.OffsetMax with { X = -right };
    public static void SetTop(this RectTransform rect, float top) => rect.OffsetMax = rect.OffsetMax with { Y = -top };

    /// <summary>From the middle of a canvas, by default the outermost one.</summary>
    public static Vector2 GetScreenPosition(this RectTransform rect, RectTransform? rootCanvas = null) => rect.Position - (rootCanvas ?? Root(rect)).Position;

    public static ScreenPart GetScreenPart(this RectTransform rect, RectTransform? rootCanvas = null)
    {
        var place = rect.GetScreenPosition(rootCanvas);
        return place.X > 0 ? place.Y > 0 ? ScreenPart.RightUp : ScreenPart.RightDown : place.Y > 0 ? ScreenPart.LeftUp : ScreenPart.LeftDown;
    }

    /// <param name="minOverlap">From the lower left corner of the canvas to that of the rectangle.</param>
    /// <param name="maxOverlap">The same between the lower right corners.</param>
    public static ScreenPart GetScreenPart(this RectTransform rect, out Vector2 minOverlap, out Vector2 maxOverlap)
    {
        var canvas = Root(rect);
        minOverlap = rect.Corner(0) - canvas.Corner(0);
        maxOverlap = rect.Corner(3) - canvas.Corner(3);
        return rect.GetScreenPart(canvas);
    }

    /// <summary>How much room the canvas has beside the rectangle.</summary>
    public static Vector2 GetScreenDiff(this RectTransform rect, RectTransform? rootCanvas = null)
    {
        var canvas = rootCanvas ?? Root(rect);
        return (canvas.Size * canvas.Scale - Vector2.Abs(rect.Position) - rect.Size) / canvas.Scale;
    }

    public static bool IsLeft(this ScreenPart part) => part is ScreenPart.LeftUp or ScreenPart.LeftDown;
    public static bool IsRight(this ScreenPart part) => !part.IsLeft();
    public static bool IsUp(this ScreenPart part) => part is ScreenPart.LeftUp or ScreenPart.RightUp;
    public static bool IsDown(this ScreenPart part) => !part.IsUp();

    /// <param name="immediate">Else they go with the next frame.</param>
    public static void DestroyChildren(this SceneObject parent, bool immediate = true, Func<SceneObject, bool>? targetsPredicate = null)
    {
        foreach (var child in parent.Children.Where(targetsPredicate ?? (static _ => true)).Reverse().ToArray())
        {
            if (immediate) child.Destroy();
            else DestroyLater(child).Forget();
        }

        static async Task DestroyLater(SceneObject child)
        {
            await Wait.NextFrame();
            child.Destroy();
        }
    }

    /// <summary>A copy beside the target, at the same place.</summary>
    public static SceneObject Dupe(this SceneObject target)
    {
        var copy = target.Copy();
        copy.MoveTo(target.Parent);
        return copy;
    }

    /// <inheritdoc cref="Dupe(SceneObject)"/>
    public static T Dupe<T>(this T target) where T : Component => target.Object.Dupe().Get<T>()!;

    /// <summary>The object itself or the nearest one above it that carries the tag.</summary>
    public static SceneObject? FindUpWithTag(this SceneObject? childObject, string tag) =>
        childObject == null || childObject.Tag == tag ? childObject : childObject.Parent.FindUpWithTag(tag);

    /// <summary>The outermost component of a type on the object or above it.</summary>
    public static T? FindRoot<T>(this SceneObject? target) where T : class => target == null ? null : target.Parent.FindRoot<T>() ?? target.Get<T>();

    /// <summary>Six digits, or eight with the alpha at their end.</summary>
    public static SKColor HexToColor(string hex)
    {
        hex = hex.Replace("0x", "").Replace("#", "");
        byte At(int index) => byte.Parse(hex.AsSpan(index, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return new(At(0), At(2), At(4), hex.Length == 8 ? At(6) : byte.MaxValue);
    }

    public static string ColorToHex(SKColor color) => $"{ColorToHexWithoutAlpha(color)}{color.Alpha:X2}";
    public static string ColorToHexWithoutAlpha(SKColor color) => $"{color.Red:X2}{color.Green:X2}{color.Blue:X2}";
    public static SKColor AlphaTo(this SKColor color, float a) => color.WithAlpha((byte)(a * byte.MaxValue));
    public static SKColor AlbedoTo(this SKColor color, SKColor albedo) => albedo.WithAlpha(color.Alpha);

    public static void PositionCenter(this RectTransform target)
    {
        target.AnchorMin = new(.5f);
        target.AnchorMax = new(.5f);
        target.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>Puts the target outside that corner of its parent to which the part points.</summary>
    public static void PositionCorner(this RectTransform target, Vector2 part)
    {
        target.Pivot = new(part.X < 0 ? 1 : 0, part.Y < 0 ? 1 : 0);
        target.AnchorMax = Vector2.One - target.Pivot;
        target.AnchorMin = target.AnchorMax;
        target.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>Stretches the target over its parent, or with byScale makes it as wide by its scale.</summary>
    public static void FillParent(this RectTransform target, bool byScale = false, Vector2 offset = default, Slouch at = Slouch.Center)
    {
        if (byScale)
        {
            target.Scale = new(target.Object.Parent!.Rect.Size.X / target.Size.X);
            target.PositionCenter();
            return;
        }
        target.Scale = Vector2.One;
        target.AnchorMin = Vector2.Zero;
        target.AnchorMax = Vector2.One;
        target.OffsetMin = at == Slouch.Beginning ? Vector2.Zero : offset;
        target.OffsetMax = at switch { Slouch.Beginning => offset, Slouch.Center => -offset, _ => Vector2.Zero };
    }

    /// <summary>Whether the mouse or a finger rests on an object that passes the test.</summary>
    public static bool IsPointerOver(this Pointers? raycaster, Func<SceneObject, bool> predicate) =>
        raycaster != null && raycaster.Hits.Any(predicate);

    /// <inheritdoc cref="IsPointerOver(Pointers, Func{SceneObject, bool})"/>
    public static bool IsPointerOver(this IEnumerable<Pointers?> raycasters, Func<SceneObject, bool> predicate) =>
        raycasters.Any(raycaster => raycaster.IsPointerOver(predicate));

    /// <summary>Whether one rests on the target or on something below it.</summary>
    public static bool IsPointerOver(this IEnumerable<Pointers?> raycasters, SceneObject target)
    {
        return raycasters.IsPointerOver(IsInTarget);

        bool IsInTarget(SceneObject hit) => hit == target || (hit.Parent != null && IsInTarget(hit.Parent));
    }

    public static string FormatNumber(int number, bool ignoreSixDigit) =>
        ignoreSixDigit && number > 99999 ? number.ToString(CultureInfo.InvariantCulture) : GuiHelpers.ToNumberString(number);

    public static bool CheckFlag(Enum flagValue, Enum flagToCheck) => flagValue.HasFlag(flagToCheck);

    static RectTransform Root(RectTransform rect) => rect.Object.FindRoot<Screen>()!.Rect;
}
