/*
 * Draws one card value as a row of icon, name, value, an optional number after "×" and a growth
 * arrow. ApplyProperty clears the row, fills the texts through Show, starts the arrow animation if
 * there is growth to announce, and puts the icon in last because its sprite is awaited. Rows are
 * reused, so whatever ApplyProperty switches on or recolours has to be reset by ClearProperty or
 * Show.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Services.Localization;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Properties;

/// <summary>One value of a card: icon, name, the value at a level and perhaps a second number.</summary>
[Template("entity_property")]
public class CardPropertyView(float height, bool isSubProperty = false) : Widget
{
    public const float RowHeight = 61, BigRowHeight = 88;

    [ZInject] readonly LocalizationService localizationService = null!;
    /// <summary>
    /// Sizes are fractions of the row height, so one layout serves both heights: the icon is about
    /// 42 at 61 and about 61 at 88.
    /// </summary>
    readonly Image icon = new Image { CatchesTaps = false }.Size(height * .69f, height * .69f);
    readonly Text nameLabel = Caption("", height * .46f), valueLabel = Label("", height * .52f), numberLabel = Label("", height * .52f);
    readonly Stack arrowContainer = Layers(), numberContainer = Row(4);
    readonly Image arrow = Icon("arrow_up", height * .36f, 0, Colors.Growth);
    readonly CardArrowAnimation arrowAnimation = new();

    public CardPropertyView() : this(RowHeight) { }

    /// <summary>Ends when the icon is in place.</summary>
    public async Task ApplyProperty(DefaultEntityProperty prop, int level, CardPropertyShowTypeEnum showType, CancellationToken token)
    {
        ClearProperty();
        nameLabel.Value = localizationService.LocalizedOrKey(prop.Title);
        valueLabel.Object.Active = true;
        nameLabel.Object.Active = true;

        // Upgraded looks back and the others look ahead: at level 5 it compares 4 with 5, while
        // Diff compares 5 with 6.
        int from = showType == CardPropertyShowTypeEnum.Upgraded ? level - 1 : level;
        Show(valueLabel, Helper.FormatPropertyValue(prop, level, localizationService), prop.GetValueDiff(from, from + 1), showType);
        if (arrowContainer.Object.Active)
        {
            // ClearProperty has hidden the container, so it is active here only if the Diff case
            // found growth in the main value.
            arrowAnimation.Animate(arrow.Object, ignoreTimeScale: false);
            icon.Shine();
        }

        float number = prop.GetNumberValue(level);
        numberContainer.Object.Active = number > 0;
        if (number > 0) Show(numberLabel, number.ToString(CultureInfo.InvariantCulture), prop.GetNumberValueDiff(from, from + 1), showType);

        // The icon stays hidden until its sprite has come, so a reused row doesn't show the
        // picture of its last value.
        icon.Sprite = await prop.GetIcon(token);
        icon.Object.Active = true;
    }

    public void ClearProperty()
    {
        // The tween is stopped before the position is reset, or it could move the arrow away
        // again.
        arrow.Object.KillTweens();
        arrow.Rect.AnchoredPosition = Vector2.Zero;
        icon.Object.KillTweens();
        foreach (var part in (Component[])[nameLabel, valueLabel, icon, arrowContainer, numberContainer]) part.Object.Active = false;
    }

    protected override Component Build()
    {
        nameLabel.Align = 0;
        arrowContainer.With(arrow.Pin(.5f, .5f)).Width(height * .3f);
        numberContainer.With(Caption("×", height * .46f), numberLabel);
        return Row(height * .17f, icon, nameLabel.Grow(), valueLabel, numberContainer, arrowContainer)
            .Pad(height * .25f, 0, height * .27f, 0).On(PropertyPlate(isSubProperty)).Height(height);
    }

    void Show(Text label, string value, float growth, CardPropertyShowTypeEnum showType)
    {
        label.Value = value;
        // The colour is reset first, since a reused label may still be green from an upgraded
        // value.
        label.Color = Colors.Cream;
        // Without growth the plain value stands and showType isn't looked at.
        if (growth <= 0) return;
        switch (showType)
        {
            case CardPropertyShowTypeEnum.Default: break;
            case CardPropertyShowTypeEnum.Upgraded: label.Color = Colors.Growth; break;
            case CardPropertyShowTypeEnum.Diff:
                // A value of 40 that grows by 2.5 reads "40 +2.5", the second part smaller and in
                // the growth colour.
                label.Value = string.Create(CultureInfo.InvariantCulture, $"{value} <size=88%><color={Colors.Growth}>{growth:+0.###}</color></size>");
                arrowContainer.Object.Active = true;
                break;
            default: throw new ArgumentOutOfRangeException(nameof(showType), showType, null);
        }
    }

    [Template("entity_property_big")]
    sealed class Big() : CardPropertyView(BigRowHeight);

    [Template("entity_sub_property")]
    sealed class Sub() : CardPropertyView(RowHeight, isSubProperty: true);
}
