using System.Numerics;
using Engine;
using Halden.Ui.Kit;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Scenarios.Hand;

/// <summary>Taps on an element of the interface and follows it. A second arrow may point at another one.</summary>
[Template(Key)]
public sealed class TutorialHandView : Widget, ILateTickable
{
    public const string Key = "TutorialHandView";

    const float tapsPerSecond = 1.2f, tapWay = 30;
    /// <summary>Nearer to the lower edge of the window the hand comes from above.</summary>
    const float roomBelow = 260;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly Screen screen = null!;

    readonly Stack tutorialTarget = Layers(), subArrow = Layers();
    readonly PointingHand hand = new();
    RectTransform? parentRect, currentTarget;
    string parentName = "<unknown>";

    public void SetUIPointer(RectTransform parent)
    {
        parentName = parent.Object.Name;
        parentRect = parent;
        currentTarget = null;
        tutorialTarget.Object.Active = true;
        subArrow.Object.Active = false;
        LateTick();
    }

    /// <param name="target">Without one the second arrow stays where it is: at first over the parent.</param>
    public void SetUIPointer(RectTransform parent, RectTransform? target)
    {
        SetUIPointer(parent);
        hand.Object.Active = true;
        subArrow.Object.Active = true;
        currentTarget = target;
        LateTick();
    }

    public void ToggleRaycast(bool enabled)
    {
        foreach (var image in Object.GetBelow<Image>(inactive: true)) image.CatchesTaps = enabled;
    }

    public void LateTick()
    {
        if (parentRect is not { Object.IsDestroyed: false })
        {
            EngineConsole.LogError("Bad tutorial parent " + parentName);
            return;
        }
        var frame = tutorialTarget.Rect;
        frame.Pivot = parentRect.Pivot;
        frame.SizeDelta = parentRect.Size;
        frame.Position = parentRect.Position;
        if (currentTarget != null) subArrow.Rect.Position = currentTarget.Position;
        Tap(frame);
    }

    protected override Component Build()
    {
        Rect.IsFree = true; // The hand may become the child of a row or column.
        subArrow.With(Icon("arrow_down", 96, 6, Colors.Neutral).Pin(.5f, .5f, 0, 60)).Pin(.5f, 1);
        tutorialTarget.With(subArrow, hand.Pin(.5f, .5f)).Pin(.5f, .5f).Rect.Fits = false;
        return Layers(tutorialTarget);
    }

    /// <summary>The finger stays off the middle, where the element has its label.</summary>
    void Tap(RectTransform frame)
    {
        bool isLow = screen.ToPixels(frame.Corner(0)).Y / screen.Scale < roomBelow;
        float outwards = isLow ? 1 : -1;
        var tip = frame.Size * new Vector2(.25f, .3f * outwards);
        float away = tapWay * Ease.InOutSine(Ease.PingPong(2 * tapsPerSecond * clock.Unscaled));
        hand.PointsDown = isLow;
        hand.Rect.AnchoredPosition = tip + away * new Vector2(.4f, outwards);
    }
}
