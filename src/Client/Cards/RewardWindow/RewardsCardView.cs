using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.RewardWindow;

/// <summary>Copies of a card, or a card that the player can find from now on.</summary>
public sealed class RewardsCardView : Widget
{
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly BaseCardView cardView = new(420);
    readonly RewardHighlightWidget highlight = new();
    readonly Text nameLabel = Title("", 72), amountLabel = Outlined("", 80);

    /// <param name="amount">None for a card that opens.</param>
    public void Show(ICard card, int? amount)
    {
        cardView.ApplyCard(card, default);
        // The first copy is shown before it is counted, and only then has the card a level.
        cardView.HideLevel(amount == null || userCardsController.GetCardLevel(card.Id) == 0);
        highlight.SetColor(card.Rarity);
        nameLabel.Value = Helper.FormatCardTitle(localizationService, card);
        nameLabel.Color = Rarity.Of(card.Rarity).Text;
        amountLabel.Value = amount is { } copies ? $"x{copies}" : localizationService.LocalizedOrKey("confirm_default_title_card_unlock");
    }

    protected override Component Build() =>
        Layers(
            highlight.Size(520, 520).Pin(.5f, .5f, 0, 140),
            cardView.Pin(.5f, .5f, 0, 140),
            nameLabel.Pin(.5f, .5f, 0, -230),
            amountLabel.Pin(.5f, .5f, 0, -350));
}
