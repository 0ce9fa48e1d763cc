/*
 * Fills the shared tooltip box with a message and an optional header; the base class builds the
 * box, places it and closes it.
 */
using System.Numerics;
using Engine;
using Halden.Services.Localization;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Tooltips;

/// <summary>Explains something in a sentence, perhaps under a title and an icon.</summary>
[Template("default_tooltip")]
public sealed class DefaultTooltip : BaseTooltip
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text titleLabel = Ink("", 38), messageLabel = InkSentence("");
    readonly Image icon = new Image { CatchesTaps = false }.Size(46, 46).Pin(.5f, .5f);
    readonly Stack iconContainer = Layers(), header = Row(20);

    public void ApplyMessage(RectTransform anchor, string message, Vector2? direction = null, string title = "", Sprite? sprite = null)
    {
        // The title is shown as given, while the message is looked up as a key and shown as it
        // stands if there is no translation.
        titleLabel.Value = title;
        icon.Sprite = sprite;
        titleLabel.Object.Active = title != "";
        iconContainer.Object.Active = sprite != null;
        header.Object.Active = title != "" || sprite != null;
        messageLabel.Value = localizationService.LocalizedOrKey(message);
        // Must come last: it measures the message and lays out the box, so texts and visible parts
        // have to be settled.
        RecalculatePosition(anchor, direction);
    }

    protected override Component[] Content()
    {
        iconContainer.With(icon).On(Strip(.85f, 14)).Size(64, 64);
        // Only the message is registered as the line that wraps.
        return [header.With(iconContainer, titleLabel).Align(0, .5f), LimitWidth(messageLabel)];
    }
}
