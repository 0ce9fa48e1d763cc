/*
 * Moves a flag out of a nexus along an arc and fades it at the end. Play stores the start, and
 * UpdateView works out place, size and alpha from the time passed since, so no sequence runs and a
 * skipped update does no harm. The bubble becomes invalid when the fade is complete.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>A nexus has lost a part of itself: the flag of the side that scored leaves it in an arc towards the screen's middle.</summary>
public sealed class PlayerScoreEffectBubble : BaseBubble
{
    const float animationTime = 4, scaleDuration = .3f, fadeDelay = 0, fadeDuration = .5f;
    static readonly Vector2 animationOffset = new(100, 175);
    /// <summary>The arc stays low, since the opponent's name hangs above his nexus.</summary>
    static readonly Func<float, float> animationCurve = Ease.Curve((0, 0), (.15f, .45f), (1, .3f));

    [ZInject] readonly World world = null!;

    readonly Image ground = new() { CatchesTaps = false };
    readonly Group icon = new();
    bool isValid = true;
    Vector3 position;
    float dir;
    double beginTime;

    public override bool IsValid => isValid;

    /// <param name="faction">Of the nexus.</param>
    public void Play(Vector3 position, FactionEnum faction)
    {
        this.position = position;
        // The point goes to the other side than the nexus, and the flag wears the scorer's
        // colours.
        var side = faction == FactionEnum.Player ? SideTone.Enemy : SideTone.Player;
        ground.Sprite = new NodeFace(side.Top, side.Bottom);
        // Starts from nothing, so the icon is not seen at full size before the first update.
        icon.Rect.Scale = default;
        // A nexus right of the screen's middle sends the flag left. One on the left or exactly in
        // the middle sends it right, as does a missing camera.
        dir = world.MainCamera is { } camera && camera.ToPixels(position).X > camera.Pixels.X / 2 ? -1 : 1;
        beginTime = clock.Scaled;
    }

    public override void UpdateView()
    {
        // After 4.25 seconds part is 1 and faded is .25 / .5 = .5. At 4.5 faded reaches 1 and the
        // bubble ends.
        float elapsed = (float)(clock.Scaled - beginTime), part = Part(elapsed, animationTime), faded = Part(elapsed - animationTime - fadeDelay, fadeDuration);
        // The curve's point at .15 lifts the flag to .45 * 175 = 78.75 after .6 seconds; it ends
        // 100 to the side and 52.5 up.
        icon.Rect.AnchoredPosition = new(part * animationOffset.X * dir, animationCurve(part) * animationOffset.Y);
        icon.Rect.Scale = new(Part(elapsed, scaleDuration));
        icon.Alpha = 1 - faded;
        isValid = faded < 1;
    }

    protected override Component Build()
    {
        var flag = Icon("flag_score", 54, 3, Colors.Cream).Pin(.5f, .5f, 3);
        return Layers(icon.With(ground.Size(110, 110).Pin(.5f, .5f), flag).Pin(.5f, .5f));
    }

    protected override Vector3 GetPosition() => position;

    /// <summary>
    /// The clamp lets one formula serve before, during and after a phase: negative seconds give 0.
    /// </summary>
    static float Part(float seconds, float of) => Math.Clamp(seconds / of, 0, 1);
}
