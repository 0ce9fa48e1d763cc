using System.Numerics;
using Engine;
using Halden.App;
using Halden.Services.Audio;

namespace Halden.Ui.Widgets;

/// <summary>Makes a part of a window a button that sinks and shrinks while it is pressed.</summary>
public sealed class DefaultButton : Button
{
    [ZInject] readonly GameSettings settings = null!;
    Vector2 place, scale;
    bool isAnimated;

    protected override void Created() => Object.Add(new ButtonPlaySound());

    protected override void ShowState()
    {
        if (IsPressed == isAnimated) return;
        isAnimated = IsPressed;
        if (isAnimated)
        {
            place = Rect.AnchoredPosition;
            scale = Rect.Scale;
            Rect.AnchoredPosition += settings.buttonAnimationOffset;
            Rect.Scale = scale * settings.buttonAnimationScale;
            return;
        }
        Rect.Scale = scale;
        // A layout may have put it somewhere else meanwhile.
        if (Rect.AnchoredPosition == place + settings.buttonAnimationOffset) Rect.AnchoredPosition = place;
    }
}
