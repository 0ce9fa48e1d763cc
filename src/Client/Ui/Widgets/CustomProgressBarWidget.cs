using System.Numerics;
using Engine;

namespace Halden.Ui.Widgets;

/// <summary>Shortens the fill of a bar, and hides the bar while it is full: health, spawn timers.</summary>
public sealed class CustomProgressBarWidget(RectTransform progressRect, bool showAlways = false, bool useAnchorMax = false) : Component
{
    float defaultRectWidth;

    /// <summary>Takes the width that the fill has now for the full one.</summary>
    public void Bind(float progress)
    {
        defaultRectWidth = progressRect.Size.X;
        progressRect.Pivot = new(0, .5f);
        if (useAnchorMax) progressRect.AnchorMax = Vector2.UnitY;
        UpdateProgress(progress);
        if (!showAlways) Bar.Active = true;
    }

    public void UpdateProgress(float progress)
    {
        if (!showAlways) Bar.Active = progress < 1;
        if (showAlways || progress < 1) progressRect.Size = progressRect.Size with { X = defaultRectWidth * progress };
    }

    SceneObject Bar => progressRect.Object.Parent!;
}
