/*
 * Fades a text through its alpha alone; Show and DoHide return their tweens, so a caller can wait
 * for them.
 */
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.PlayerLevelUp;

/// <summary>A large title that fades in and out.</summary>
public sealed class UpgradeWindowTitle(string text) : Widget
{
    const float showDuration = .3f, hideDuration = .2f;

    readonly Text title = Display(text, 130);

    public void SetTitle(string text) => title.Value = text;

    public Tween Show()
    {
        // Starts from zero, so the title fades in anew even when it is still visible.
        HideImmediate();
        return title.FadeTo(1, showDuration).Ease(Ease.Linear);
    }

    public void HideImmediate() => title.Alpha = 0;

    public Tween DoHide() => title.FadeTo(0, hideDuration).Ease(Ease.Linear);

    protected override Component Build() => title.Size(940, 180);
}
