/*
 * Small helpers for the interface: number text, filling a parent, reversing text and taking a
 * camera's picture. They don't call one another, and the picture is the one that has to wait,
 * until the camera has drawn.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Halden.Ui;

public static class GuiHelpers
{
    /// <summary>
    /// With alwaysSign, 1234567 becomes "+1 234 567", while 0 stays "0".
    /// </summary>
    static readonly NumberFormatInfo groups = new() { NumberGroupSeparator = " " };

    /// <summary>Thousands are parted by a blank.</summary>
    public static string ToNumberString(long value, bool alwaysSign = false) => (alwaysSign && value > 0 ? "+" : "") + value.ToString("#,0", groups);

    /// <summary>Makes the object as large as its parent.</summary>
    public static RectTransform SetFullScreenRect(SceneObject item)
    {
        var rect = item.Rect;
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.AnchoredPosition = Vector2.Zero;
        // With the anchors in opposite corners, size is measured against the parent, so zero means
        // equally large.
        rect.SizeDelta = Vector2.Zero;
        return rect;
    }

    public static string Reverse(string text) => string.Concat(text.Reverse());

    /// <summary>What a camera sees, as a picture of its own.</summary>
    public static async Task<SKImage> GetTextureFromCamera(Camera camera)
    {
        using var texture = new RenderTexture((int)camera.Pixels.X, (int)camera.Pixels.Y);
        var before = camera.Target;
        camera.Target = texture;
        await Wait.Until(() => texture.Image != null, camera.Object.Life);
        camera.Target = before;
        // Has to happen before the method ends, since the texture is disposed there.
        return texture.Image!.ToRasterImage(true);
    }
}
