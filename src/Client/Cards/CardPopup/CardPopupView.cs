using Engine;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Data;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CardPopup;

/// <summary>The card's figure on its tile, what it is for, and its numbers.</summary>
[Template("card_popup")]
public sealed class CardPopupView : Popup
{
    const float columnWidth = 450;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Image stage = Stage(Rarity.Common, 700), previewIcon = Illustration("art/nexus", 620);
    readonly Text titleLabel = Title("", 62), descLabel = Sentence();
    readonly Stack tags = Column(12), properties = Column(14);
    readonly BaseCardView baseCardView = new(196);
    readonly KitButton closeButton = Close().Pin(1, 1, -72, -72);

    public override Button? EscapeButton => closeButton;
    public override Button? EnterButton => closeButton;

    protected override float Width => 1000;
    protected override Edges Inset => new(3, 3, 3, 40);

    public void ApplyCard(ICard card, int level)
    {
        var rarity = Rarity.Of(card.Rarity);
        stage.Sprite = new StageFace(rarity);
        previewIcon.Sprite = Sprites.Find(card.Icon);
        titleLabel.Value = Helper.FormatCardTitle(localizationService, card);
        descLabel.Value = Helper.FormatTowerDescription(localizationService, card, level);
        baseCardView.ApplyCard(card, level, Object.Life).Forget();
        Tag(Row(4, [.. Enumerable.Range(0, rarity.Pips).Select(_ => Node(18, rarity.Top, rarity.Bottom))]), $"rarity_{card.Rarity.ToDataName()}");
        if (card.PropertyBlock.role is { Length: > 0 } role) Tag(Icon($"role_{role}", 36, 0), $"role_{role}");
        if (card.PropertyBlock.type != 0) Tag(Icon("target", 36, 0), Helper.GetDisplayEntityPropertyType(localizationService, card.PropertyBlock.type));
        ShowProperties(card.PropertyBlock.properties, level);
    }

    protected override Component Content() =>
        Column(20,
            stage.With(
                previewIcon.Pin(.66f, .5f),
                Column(22, Row(0, titleLabel, Space()), tags).Width(880).Pin(0, 1, 484, -170),
                baseCardView.Pin(0, 0, 142, 150),
                closeButton),
            Column(24, descLabel, properties).Pad(44, 0, 44, 0));

    protected override void Created() => closeButton.Object.Add(new CloseViewButton());

    void Tag(Component sign, string text) =>
        tags.With(Row(0, Row(12, sign, Label(text, 30)).Pad(16, 0, 20, 0).On(Strip()).Height(56), Space()));

    /// <summary>Values in two columns; a title begins a new group of them.</summary>
    void ShowProperties(IEnumerable<EntityProperty?> all, int level)
    {
        Grid? group = null;
        foreach (var property in all)
            if (property is DefaultEntityProperty value)
            {
                if (group == null)
                {
                    group = Grid(2, 12, 12);
                    properties.With(group);
                }
                string icon = value.Icon?.Split('/')[^1] ?? "info";
                string title = localizationService.LocalizedOrKey(value.Title);
                string amount = Helper.FormatPropertyValue(value, level, localizationService);
                group.With(Property(icon, title, amount).Width(columnWidth));
            }
            else if (property?.GetValue(level) is { } text)
            {
                group = null;
                properties.With(property is TitleEntityProperty ? Titled(Heading(text, 36)) : Sentence(text, 30));
            }
    }
}
