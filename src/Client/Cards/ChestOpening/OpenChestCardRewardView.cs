using Engine;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

public sealed class OpenChestCardRewardView(ICard card, int amount, float width) : OpenChestBaseRewardView
{
    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly BaseCardView cardView = new(width);
    readonly Text amountLabel = Outlined($"x{amount}", width * .24f);
    readonly Image upgradeAvailable = UpgradeMark(width * .26f);

    protected override Component Build() =>
        Layers(highlight.Fill(), cardView, amountLabel.Pin(.5f, 0, 0, -width * .17f), upgradeAvailable.Pin(0, 0, 0, width * .12f)).Size(width, 1.2f * width);

    protected override void Enabled()
    {
        cardView.ApplyCard(card, default);
        cardView.Halo = Rarity.Of(card.Rarity) is { Pips: 3 } epic ? epic.Top : null;
        int needed = userCardsController.GetCardReqExp(card);
        upgradeAvailable.Object.Active = needed != -1 && userCardsController.HasExpForNextLevel(card.Id, needed);
    }

    protected override void SetHighlightColor(RewardHighlightWidget highlight) => highlight.SetColor(card.Rarity);
}
