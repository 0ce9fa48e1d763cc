/*
 * Keeps an icon over an energy node until Destroy is called, then moves and tints it before the
 * base class takes the bubble away. SetEffect has to come before the first GetPosition, which
 * reads the node.
 */
using System.Numerics;
using Engine;
using Halden.Combat.Energy;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>Marks a tower that is being captured. When it is destroyed, it leaves with a short motion.</summary>
public sealed class CaptureEffectBubble() : BaseBubble(new(0, 70))
{
    readonly Image graphic = Icon("energy_link", 56);
    IEnergyNode node = null!;
    Vector2 effectOffset, lastPosition;
    float lifeTime;
    SKColor color;
    bool isClosing;

    public override bool NeedRecalculatePosition => true;

    public void SetEffect(IEnergyNode node, Vector2 effectOffset, float lifeTime, SKColor color)
    {
        this.node = node;
        this.effectOffset = effectOffset;
        this.lifeTime = lifeTime;
        this.color = color;
    }

    public override void Destroy()
    {
        // A second call during the motion would start another sequence and so run base.Destroy
        // twice.
        if (isClosing) return;
        isClosing = true;
        new Sequence(Object)
            .Append(graphic.Rect.MoveTo(effectOffset, lifeTime))
            .Join(graphic.ColorTo(color, lifeTime))
            .Then(base.Destroy);
    }

    public override void UpdateView() { }

    protected override Component Build() => Layers(graphic.Pin(.5f, .5f));

    protected override Vector3 GetPosition()
    {
        // Once the node is invalid, its last position is kept, so the closing motion plays where
        // the node was.
        if (node.IsValidNode) lastPosition = node.Position;
        return new(lastPosition.X, 0, lastPosition.Y);
    }
}
