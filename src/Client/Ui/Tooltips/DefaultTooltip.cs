using System.Numerics;
using Engine;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Tooltips;

/// <summary>Explains something in a sentence, perhaps under a title and an icon.</summary>
[Template("default_tooltip")]
public sealed class DefaultTooltip : BaseTooltip
{
    const float width = 620, inset = 30;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text titleLabel = new("", new("Roboto-Black", 38, Colors.Ink));
    readonly Text messageLabel = new("", new("Roboto-Medium", 30, Colors.Of("#54437F"))) { Wraps = true, Align = 0 };
    readonly Image icon = new Image { CatchesTaps = false }.Size(46, 46).Pin(.5f, .5f), face = new Image { CatchesTaps = false }.Fill();
    readonly Stack iconContainer = Layers(), header = Row(20), messageContainer = Column(6);
    RectTransform? parent;

    protected override RectTransform? Parent => parent;

    public void ApplyMessage(RectTransform anchor, string message, Vector2? direction = null, string title = "", Sprite? sprite = null)
    {
        parent = anchor;
        titleLabel.Value = title;
        icon.Sprite = sprite;
        titleLabel.Object.Active = title != "";
        iconContainer.Object.Active = sprite != null;
        header.Object.Active = title != "" || sprite != null;
        messageLabel.Value = localizationService.LocalizedOrKey(message);
        // A short text needs no wide box.
        messageLabel.Wraps = false;
        float wanted = messageLabel.Measure(0);
        messageLabel.Wraps = true;
        messageContainer.Width(Math.Min(width, Math.Max(wanted, header.Rect.Wish(0)) + 2 * inset + 2));
        RecalculatePosition(messageContainer.Rect, face, direction);
    }

    protected override Component Build() =>
        Layers(messageContainer.With(
            face,
            header.With(iconContainer.With(icon).On(Strip(.85f, 14)).Size(64, 64), titleLabel, Space()),
            messageLabel)
        .Pad(inset, 20, inset, 20).Pin(.5f, .5f));
}
