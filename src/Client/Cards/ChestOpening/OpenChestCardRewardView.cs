/*
 * Shows one card with the number of its copies and, if they suffice, a mark that it can be
 * upgraded. ApplyCard has to run before EnableHighlight, which takes its colour from the current
 * card.
 */
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>The copies of one card that lay in a chest.</summary>
[Template("open_chest_card_reward")]
public sealed class OpenChestCardRewardView : OpenChestBaseRewardView
{
    /// <summary>That of the card in front; the others are scaled down.</summary>
    public const float Width = 340;

    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly BaseCardView cardView = new(Width);
    readonly Text amountLabel = Outlined("", Width * .24f);
    readonly Image upgradeAvailable = UpgradeMark(Width * .26f);
    ICard currentCard = null!;

    public Task ApplyCard(ICard card, int amount, CancellationToken token)
    {
        currentCard = card;
        amountLabel.Value = $"x{amount}";
        cardView.Halo = Rarity.Of(card.Rarity) is { Pips: 3 } epic ? epic.Top : null;
        // A need of -1 has to be ruled out by itself, because any amount would reach it. Otherwise
        // stored experience and what rewardsController counts as shown are added up: with 8
        // stored, 2 shown and 10 needed the mark appears. It is worked out here once and doesn't
        // follow later changes.
        int needed = userCardsController.GetCardReqExp(card);
        int owned = userCardsController.GetCardExp(card.Id) + rewardsController.CountShown(RewardTypeEnum.CardExp, card.Id.Value);
        upgradeAvailable.Object.Active = needed != -1 && owned >= needed;
        return cardView.ApplyCard(card, this.GetTokenWithDestroy(token));
    }

    protected override Component Build()
    {
        amountLabel.Pin(.5f, 0, 0, -Width * .17f);
        upgradeAvailable.Pin(0, 0, 0, Width * .12f);
        return Layers(highlight.Fill(), cardView, amountLabel, upgradeAvailable).Size(Width, 1.2f * Width);
    }

    protected override void SetHighlightColor(RewardHighlightWidget highlight) => highlight.SetColor(currentCard.Rarity);
}
