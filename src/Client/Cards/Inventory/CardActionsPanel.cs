using Engine;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Inventory;

/// <summary>Unfolds from a selected card: its progress, the way to its details, and the way into the deck or out of it.</summary>
/// <param name="top">The room above the progress bar, which a large card covers.</param>
public sealed class CardActionsPanel(float top) : Widget
{
    public const float Width = 262;

    /// <summary>From the lower edge of the card to that of the panel.</summary>
    public const float Drop = 278;

    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly CardProgressBarView progressBarView = new(34);
    readonly Text upgradeCostLabel = Label(Tone.Lime, "", 36);
    public readonly KitButton infoButton = new(Tone.Lime);
    public readonly KitButton infoButtonNoPrice = new(Tone.Slate, Icon("info", 42), Label(Tone.Slate, "general_btn_info", 38));
    public readonly KitButton addButton = new(Tone.Blue, Icon("plus", 36), Label(Tone.Blue, "card_btn_use", 38));
    public readonly KitButton removeButton = new(Tone.Red, Icon("minus", 30), Label(Tone.Red, "card_btn_remove", 36));

    /// <summary>With enough copies the way to the details shows the price of the upgrade.</summary>
    public void ApplyCard(ICard card)
    {
        progressBarView.ApplyCard(card);
        int required = userCardsController.GetCardReqExp(card);
        bool isReady = required != -1 && userCardsController.GetCardExp(card.Id) >= required;
        infoButton.Object.Active = isReady;
        infoButtonNoPrice.Object.Active = !isReady;
        upgradeCostLabel.Value = GuiHelpers.ToNumberString(userCardsController.GetCardPrice(card).GetItemCount(RewardTypeEnum.Currency));
    }

    protected override Component Build()
    {
        infoButton.Show(Icon("arrow_up", 32, 0, Tone.Lime.Label), Icon("soft", 42, 0), upgradeCostLabel);
        var buttons = Column(12, infoButton.Height(92), infoButtonNoPrice.Height(92), addButton.Height(92), removeButton.Height(92));
        return Column(16, Row(0, progressBarView.Grow()).Pad(4, 0, 4, 0), buttons).Pad(16, top, 16, 16).On(BrightPlate()).Width(Width);
    }
}
