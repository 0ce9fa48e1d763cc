/*
 * Brings the card from 150 units off to its resting place by time .25, then fades the progress
 * elements in. The resting place is read once, in Created, so an animation cut short by Disabled
 * does not shift it for the next opening.
 */
using System.Numerics;
using Engine;
using Halden.App;

namespace Halden.Cards.CardPopup;

/// <summary>When the popup opens, its card drops into its place; then the progress bar appears.</summary>
public sealed class CardPopupViewAnimation(RectTransform cardRect, params SceneObject[] progressBarElements) : Component
{
    const float cardAnimationTime = .25f, fadeAnimationTime = .1f;
    static readonly Vector2 displacement = new(0, 150);

    Vector2 defaultPosition;
    Sequence? sequence;

    protected override void Created() => defaultPosition = cardRect.AnchoredPosition;

    protected override void Enabled()
    {
        cardRect.AnchoredPosition = defaultPosition + displacement;
        sequence = new Sequence(Object).Append(cardRect.MoveTo(defaultPosition, cardAnimationTime).Ease(Ease.InExpo));
        // Each fade is inserted at the same moment, so the elements appear together.
        foreach (var element in progressBarElements) sequence.Insert(cardAnimationTime, element.DoFadeIn(fadeAnimationTime));
    }

    protected override void Disabled() => sequence?.Kill();
}
