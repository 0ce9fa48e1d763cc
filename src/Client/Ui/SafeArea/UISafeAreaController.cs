using System.Numerics;
using Engine;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using SkiaSharp;

namespace Halden.Ui.SafeArea;

/// <summary>Where the display's frame does not cover the top of the interface. On a desktop that is the whole window.</summary>
public sealed class UISafeAreaController : ITickable, IDefaultBindGlobal
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly Screen screen = null!;
    Vector2 lastPixels;
    float lastInset;

    /// <summary>In units of the interface, counted from its lower left corner: Top is the lower edge.</summary>
    /// <param name="revert">The strip above the safe area instead; its width is what it has more than the interface.</param>
    public SKRect GetSafeArea(bool revert)
    {
        var size = screen.Rect.Size;
        float strip = screen.Insets.Top / screen.Scale;
        return revert ? new(0, 0, 0, strip) : new(0, 0, size.X, size.Y - strip);
    }

    public void Tick()
    {
        if (screen.Pixels == lastPixels && screen.Insets.Top == lastInset) return;
        lastPixels = screen.Pixels;
        lastInset = screen.Insets.Top;
        EngineConsole.Log(
            $"UISafeAreaManager init. Result safe area = {GetSafeArea(false)} screen {screen.Pixels} {screen.Insets} cutouts {screen.Cutouts}");
        eventDispatcher.Trigger<OnSafeAreaChanged>();
    }
}
