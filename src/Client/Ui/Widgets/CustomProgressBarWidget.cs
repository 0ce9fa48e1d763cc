using Engine;

namespace Halden.Ui.Widgets;

/// <summary>Shortens the fill of a bar, and hides the bar while it is full: health, spawn timers.</summary>
public sealed class CustomProgressBarWidget(Image fill, bool showAlways = false) : Component
{
    /// <summary>A new bar is seen, even if it is full.</summary>
    public void Bind(float progress)
    {
        UpdateProgress(progress);
        if (!showAlways) Bar.Active = true;
    }

    public void UpdateProgress(float progress)
    {
        if (!showAlways) Bar.Active = progress < 1;
        if (showAlways || progress < 1) fill.Amount = progress;
    }

    SceneObject Bar => fill.Object.Parent!;
}
