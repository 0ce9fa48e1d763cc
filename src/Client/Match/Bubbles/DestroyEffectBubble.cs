/*
 * Shows a crossed-out energy icon that rises from a fixed place and fades. SetEffect must come
 * before PlayEffectAndDie, since the motion takes its duration from there. When the motion is over
 * the bubble reports itself invalid, which is the sign for its removal.
 */
using System.Numerics;
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>Says why a tower has gone though nobody hit it: its energy was cut off.</summary>
public sealed class DestroyEffectBubble() : BaseBubble
{
    static readonly Vector2 startPosition = new(0, 50), endPosition = new(0, 120);

    readonly Group gGroup = new();
    Vector3 position;
    float effectLifeTime;
    bool isValid = true;

    public override bool IsValid => isValid;
    public override bool NeedRecalculatePosition => true;

    public void SetEffect(Vector3 position, float effectLifeTime)
    {
        this.position = position;
        this.effectLifeTime = effectLifeTime;
    }

    public async Task PlayEffectAndDie(CancellationToken token)
    {
        gGroup.Rect.AnchoredPosition = startPosition;
        // Both motions run together. With the cubic ease the icon stays readable for long: at half
        // time the fade has done .5 * .5 * .5 = .125, so alpha is still .875.
        await new Sequence(Object)
            .Append(gGroup.Rect.MoveTo(endPosition, effectLifeTime))
            .Join(gGroup.FadeTo(0, effectLifeTime).Ease(Ease.InCubic))
            .ToFrameTask(token);
        isValid = false;
    }

    public override void UpdateView() { }

    protected override Component Build() => Layers(gGroup.With(Icon("energy", 60).Pin(.5f, .5f), Icon("close", 34).Pin(.5f, .5f, 20, -16)).Pin(.5f, .5f));
    protected override Vector3 GetPosition() => position;
}
