/*
 * Shows a locked card's tile: the base view draws the card, and a lock carries either the rating
 * to reach or a notice that the card is unclaimed. Build lays out both texts; ApplyCard then picks
 * one by the card's lock requirement.
 */
using Engine;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Ui;
using Halden.Ui.Home;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Inventory;

/// <summary>A card that the player does not have yet, with the rating that opens it.</summary>
[Template("card_inventory_closed")]
public sealed class InventoryClosedCardView() : HomeCardView(CardListViewItem.GridWidth)
{
    readonly Text defaultReqContainer = Label("inventory_closed_unclaimed", 27), ratingReqLabel = Label("", 30);
    readonly Stack ratingReqContainer = Row(8);

    public override void ApplyCard(ICard card, int level)
    {
        base.ApplyCard(card, level);
        var requirement = userCardsController.GetLockRequirement(card.Id, RequirementData.RequirementTypeEnum.MaxRating);
        // One of the two is visible at a time: the notice when there is no rating requirement,
        // otherwise the trophy row. The "N/A" is written to a hidden row.
        defaultReqContainer.Object.Active = requirement == null;
        ratingReqContainer.Object.Active = requirement != null;
        ratingReqLabel.Value = requirement == null ? "N/A" : GuiHelpers.ToNumberString(requirement.count);
    }

    protected override Component Build()
    {
        emptyPlace.Object.Active = false;
        cardContainer.ToggleMana(false).levelLabel.Object.Active = false;
        Object.Add(new Culled(CardListViewItem.Reach));
        var condition = Row(0, defaultReqContainer, ratingReqContainer.With(Icon("trophy", 34), ratingReqLabel));
        return cardButton.With(Lock(CardListViewItem.GridWidth, condition));
    }
}
