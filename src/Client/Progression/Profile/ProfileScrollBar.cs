/*
 * Animates the scroll bar's thumb: holding it sets a flag, and LateTick moves the scale toward
 * that state's target.
 */
using Engine;
using Halden.Ui.Kit;

namespace Halden.Progression.Profile;

/// <summary>A scroll bar whose thumb swells while it is held.</summary>
public sealed class ProfileScrollBar(ScrollView list) : ScrollBar(list), ILateTickable
{
    const float animScaleSpeed = 10, animScaleValue = 1.07f;

    [ZInject] readonly Clock clock = null!;
    bool dragging;

    public void SetDragging(bool dragging) => this.dragging = dragging;

    public void LateTick()
    {
        float target = dragging ? animScaleValue : 1;
        // A delta of 0.016 covers 16% of the way, so 1 becomes about 1.011. The cap at 1 keeps a
        // long frame from overshooting.
        thumb.Rect.Scale = new(float.Lerp(thumb.Rect.Scale.X, target, Math.Min(1, clock.UnscaledDelta * animScaleSpeed)));
    }

    protected override void Enabled()
    {
        base.Enabled();
        dragging = false;
        // A bar disabled while held comes back at rest.
        thumb.Rect.Scale = new(1);
    }

    protected override void OnHeld(bool isHeld) => SetDragging(isHeld);
}
