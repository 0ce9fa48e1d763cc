/*
 * Shows card rewards one card at a time, with picture, rarity colours, name and the number of
 * copies. ApplyCards merges the items by card, fills the widgets for one card, plays its sound and
 * then awaits the delegate it was given before it goes on. It only displays: RewardsView, which
 * calls it, adds the copies to the inventory after it has returned.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.RewardWindow;

/// <summary>Copies of cards, one card after the other.</summary>
public sealed class RewardsCardView : Widget
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    readonly BaseCardView cardView = new(420);
    readonly RewardHighlightWidget highlight = new();
    readonly Text nameLabel = Title("", 72), amountLabel = Outlined("", 80);

    /// <param name="getWaitButton">Ends when the player has taken what is shown.</param>
    public async Task ApplyCards(
        IEnumerable<ItemData> rewards, Func<CancellationToken, Task> getWaitButton, CancellationToken token)
    {
        // Entries for the same card become one picture in the order of first appearance: A×2, B×1,
        // A×3 shows A with x5, then B with x1.
        foreach (var copies in rewards.GroupBy(reward => reward.item, reward => reward.count))
        {
            // An unknown card is logged and passed over without a wait, so the player never has to
            // confirm an empty picture.
            if (cardService.GetCardSync(new(copies.Key)) is not { } card)
            {
                EngineConsole.LogError($"Failed to show card reward: Card '{copies.Key}' not found");
                continue;
            }
            // Awaited before the texts and the sound, so these start only once the card has been
            // applied.
            await cardView.ApplyCard(card, token);
            // The first copy is shown before it is counted, and only then has the card a level.
            cardView.HideLevel(userCardsController.GetCardLevel(card.Id) == 0);
            highlight.SetColor(card.Rarity);
            nameLabel.Value = Helper.FormatCardTitle(localizationService, card);
            nameLabel.Color = Rarity.Of(card.Rarity).Text;
            amountLabel.Value = "x" + GuiHelpers.ToNumberString(copies.Sum());
            audioController.PlayCard(card.Rarity);
            await getWaitButton(token);
        }
    }

    protected override Component Build() =>
        Layers(
            highlight.Size(520, 520).Pin(.5f, .5f, 0, 140),
            cardView.Pin(.5f, .5f, 0, 140),
            nameLabel.Pin(.5f, .5f, 0, -230),
            amountLabel.Pin(.5f, .5f, 0, -350));
}
