using System.Numerics;
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Scenarios.Hand;

/// <summary>A hand whose fingertip is the middle of its rectangle. It takes no taps.</summary>
[Template("tutorial_hand")]
public sealed class PointingHand : Widget
{
    const float size = 170, tilt = 24;
    /// <summary>Where the fingertip is in the icon.</summary>
    static readonly Vector2 fingertip = new(.39f, .92f);

    readonly Image picture = Icon("hand", size, 6);

    /// <summary>For what stands at the lower edge of the window, where there is no room below.</summary>
    public bool PointsDown
    {
        set
        {
            picture.Rect.Scale = new(1, value ? -1 : 1);
            picture.Rect.Rotation = value ? -tilt : tilt;
        }
    }

    protected override Component Build()
    {
        picture.Pin(.5f, .5f).Rect.Pivot = fingertip;
        PointsDown = false;
        return Layers(picture);
    }
}
