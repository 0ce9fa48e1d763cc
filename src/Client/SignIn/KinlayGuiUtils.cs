using Engine;
using Halden.App;
using Halden.Ui;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.SignIn;

/// <summary>Lays out developers' dialogs in percents of the stage. Rectangles count from their parent's top left corner, y down.</summary>
public static class KinlayGuiUtils
{
    /// <summary>A pale sheet that takes all clicks, until its caller destroys it.</summary>
    public static SceneObject CreateInputBlocker()
    {
        var blocker = new DrawOrder(short.MaxValue).Fill().Named("MockPaymentInputBlocker");
        blocker.With(new Image(SolidRectGUIStyle(SKColors.White.Fade(.2f))).Fill().Named("MockPaymentInputBlockerImage"));
        TheGame.GetClass<GuiController>().GetRoot().Object.Add(blocker.Object);
        return blocker.Object;
    }

    public static Sprite SolidRectGUIStyle(SKColor? backgroundColor = null) =>
        new ShadeFace(backgroundColor ?? SKColors.Gray, backgroundColor ?? SKColors.Gray);

    /// <param name="onDraw">Gets the window, to fill it and to put it under a blocker.</param>
    public static SKRect DrawWindow(
        float paddingPercentHor, float paddingPercentVer, string windowTitle, Sprite windowStyle, Action<Component, SKRect> onDraw)
    {
        float x = Screen.Stage.X * paddingPercentHor / 100, y = Screen.Stage.Y * paddingPercentVer / 100;
        var rect = new SKRect(x, y, Screen.Stage.X - x, Screen.Stage.Y - y);
        var window = new Image(windowStyle).Size(rect.Width, rect.Height).Pin(.5f, .5f);
        onDraw(window.With(Column(0, Heading(windowTitle), Space()).Fill()), rect);
        return rect;
    }

    public static SKRect GetWindowElementRect(int index, int elementsCount, SKRect windowRect, float spacingPercent) =>
        GetWindowElementRect(index, [.. Enumerable.Repeat(100f / elementsCount, elementsCount)], windowRect, spacingPercent);

    public static SKRect GetWindowElementRect(
        int index, float[] elementsSizesPercents, SKRect windowRect, float spacingPercent, float? heightAbove = null)
    {
        float spacing = Screen.Stage.X * spacingPercent / 100;
        float freeHeight = windowRect.Height - spacing * (elementsSizesPercents.Length + 1);
        float y = heightAbove ?? spacing * (index + 1) + freeHeight * elementsSizesPercents.Take(index).Sum() / 100;
        return SKRect.Create(spacing, y, windowRect.Width - 2 * spacing, freeHeight * elementsSizesPercents[index] / 100);
    }

    /// <summary>Puts a switch and its caption into a window. The switch stays, so it tells its state itself.</summary>
    public static Toggle DrawToggle(Component window, bool value, SKRect elementRect, string caption, float imageSpacingPercent, int fontSize)
    {
        var toggle = new Toggle { IsOn = value };
        var row = Row(elementRect.Height * imageSpacingPercent / 100, toggle, Label(caption, fontSize), Space());
        Place(window, row, elementRect);
        return toggle;
    }

    public static void Place(Component window, Component element, SKRect elementRect) =>
        window.With(element.Size(elementRect.Width, elementRect.Height).Pin(0, 1, elementRect.MidX, -elementRect.MidY));
}
