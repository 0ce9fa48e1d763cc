/*
 * Animates a panel and its rows as one sequence. ReInit hides the panel by scaling it to zero;
 * ShowProperties brings it back and returns the sequence, so that a caller can wait for its end.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Cards.Properties;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.PlayerLevelUp;

/// <summary>A plate that grows from its middle; then its rows spring up one after the other.</summary>
public sealed class UpgradeWindowProperties(Component[] content) : Widget
{
    const float startScale = .7f, showDuration = .2f, onePropertyDuration = .2f;

    public void ReInit() => Rect.Scale = Vector2.Zero;

    public Sequence ShowProperties(CardPropertyView[] rows)
    {
        Rect.Scale = new(startScale);
        var sequence = new Sequence(Object).Append(Rect.ScaleTo(1, showDuration).Ease(Ease.InQuart));
        foreach (var row in rows)
        {
            // Done while the sequence is built, so that no row shows before its turn. Five rows
            // take .2 + 5 * .2 = 1.2 seconds.
            row.Rect.Scale = Vector2.Zero;
            sequence
                .Append(row.Object.DoFadeIn(onePropertyDuration).Ease(Ease.Linear))
                .Join(row.Rect.ScaleTo(1, onePropertyDuration).Ease(Ease.OutBack));
        }
        return sequence;
    }

    protected override Component Build() => Column(14, content).Pad(36, 30, 36, 36).On(Plate(1, 36));
}
