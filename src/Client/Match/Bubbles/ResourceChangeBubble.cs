/*
 * Shows a signed amount with an icon, lifts it and fades it out. Bind sets place and text, then
 * PlayEffectAndDie runs the motion, after a delay if one is given. When the motion has ended the
 * bubble is no longer valid and can be removed.
 */
using System.Numerics;
using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>Says how much of a resource came or went at a place, rises and fades.</summary>
public sealed class ResourceChangeBubble(ChangeResourceEnum resourceType, string icon, SKColor color) : BaseBubble(new(0, 60))
{
    const float animationTime = 1.2f;
    static readonly Vector2 animationOffset = new(0, 60);

    readonly Text amountLabel = Outlined("", 40, color);
    readonly Group container = new();
    readonly Stack content = Row(4);
    bool isValid = true;
    Vector3 position;

    public override bool IsValid => isValid;
    public override bool NeedRecalculatePosition => true;
    public override float LifeTime => animationTime;

    /// <param name="resource">If it is not the resource that this bubble was made for, nothing is shown.</param>
    public void Bind(Vector3 position, int value, ChangeResourceEnum resource)
    {
        // This switches the inner row, while the delay below switches the container around it. So
        // a row hidden here stays hidden when the container returns.
        content.Object.Active = resource == resourceType;
        this.position = position;
        // The spaces in the format are printed too: 5 gives "+5", -3 gives " -3" and 0 gives " 0".
        amountLabel.Value = value.ToString("+0; -0; 0");
    }

    public async Task PlayEffectAndDie(float delay, CancellationToken token)
    {
        if (delay > 0)
        {
            // Hidden while it waits, or the amount would stand still at its starting place until
            // the delay is over.
            container.Object.Active = false;
            await Wait.Seconds(delay, Timing.Scaled, token);
            container.Object.Active = true;
        }
        // Rise and fade share the 1.2 seconds. The ease holds back the fade: after .6 seconds
        // alpha is still .875.
        await new Sequence(Object)
            .Append(container.Rect.MoveTo(animationOffset, animationTime))
            .Join(container.FadeTo(0, animationTime).Ease(Ease.InCubic))
            .ToFrameTask(token);
        isValid = false;
    }

    public override void UpdateView() { }

    protected override Component Build() => Layers(container.With(content.With(amountLabel, Icon(icon, 38)).Pin(.5f, .5f)).Pin(.5f, .5f));
    protected override Vector3 GetPosition() => position;
}
