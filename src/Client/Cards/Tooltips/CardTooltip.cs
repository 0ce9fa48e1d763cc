/*
 * Shows a card's summary in a fixed set of labels that are made with the component and refilled by
 * each ApplyCard. Content only lays the labels out; ApplyCard sets their texts and switches off
 * those that have nothing to say, so one tooltip can serve card after card.
 */
using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Services.Localization;
using Halden.Ui.Tooltips;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Tooltips;

/// <summary>A card in short: its role and name, its features, and its first paragraph.</summary>
[Template("card_tooltip")]
public sealed class CardTooltip : BaseTooltip
{
    /// <summary>
    /// Also the number of labels made: of five features the first three are shown.
    /// </summary>
    const int mostFeatures = 3;

    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text titleLabel = Label("", 36), noFeaturesContainer = InkSentence("card_no_features"), descLabel = InkSentence("");
    readonly Text[] featureLabels = [.. Enumerable.Range(0, mostFeatures).Select(_ => InkSentence(""))];

    public void ApplyCard(RectTransform anchor, ICard card, Vector2? direction = null)
    {
        var block = card.PropertyBlock;
        titleLabel.Value = $"<sprite name=\"role_{block.role}\"/> {Helper.FormatCardTitle(localizationService, card)}";
        noFeaturesContainer.Object.Active = block.features.Length == 0;
        // Runs over the labels and not the features, so that slots left from an earlier card are
        // cleared: with one feature, slots 1 and 2 get null and are switched off.
        foreach (var (slot, label) in featureLabels.Index()) Show(label, block.features.ElementAtOrDefault(slot)?.name);
        Show(descLabel, block.properties.OfType<TextEntityProperty>().FirstOrDefault()?.Text);
        // Comes last, so that the position is worked out with this card's texts in place.
        RecalculatePosition(anchor, direction);
    }

    protected override Component[] Content()
    {
        // The role's icon is pale, and would be lost on the tooltip's face.
        var title = Row(0, titleLabel).Pad(16, 0, 20, 0).On(Strip(.85f, 14)).Height(64);
        return [title, noFeaturesContainer, .. featureLabels, LimitWidth(descLabel)];
    }

    void Show(Text label, string? key)
    {
        label.Object.Active = key != null;
        label.Value = localizationService.LocalizedOrKey(key ?? "");
    }
}
