/*
 * Fills and lays out the part of the purchase popup that shows what the item holds. ApplyRewards
 * looks at the first reward and fills the currency, card, random cards or chest section, and a
 * chest is broken down further into lines and rarities. ClearItem must have hidden all four
 * sections before, because the code here switches its own section on and no other off. A section
 * appears after its pictures have loaded, so a failed load or an unknown card or chest leaves it
 * hidden.
 */
using Engine;
using Halden.Cards;
using Halden.Cards.Chests;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PurchaseConfirm;

// What the item holds. Its first reward decides which of the four sections shows.
public sealed partial class PurchaseConfirmPopupView
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly ChestsService chestsService = null!;
    readonly Stack currencyContainer = Column(8), cardContainer = Column(28), randomCardsContainer = Column(8), chestContainer = Column(16);
    readonly Image currencyIconImage = Picture(360), randomCardsIconImage = Picture(300), chestIcon = Picture(330);
    readonly Text currencyCountLabel = Outlined("", 76), randomCardsAmountLabel = Outlined("", 76);
    readonly Text cardCountLabel = Outlined("", 76, Colors.Growth);
    readonly BaseCardView baseCardView = new(280);
    readonly CardProgressBarView cardProgressBarView = new(48);
    /// <summary>
    /// These two arrays set the room for a chest: four lines, one of which is needed for the cards'
    /// total, and three rarities.
    /// </summary>
    readonly ChestLineView[] chestLineViews = [new(), new(), new(), new()];
    readonly ChestMiniCardsView[] chestMiniCardsViews = [new(), new(), new()];

    /// <summary>
    /// Needs at least one reward, as the index below throws on an empty array; ApplyItem catches
    /// and logs that. Rewards after the first do not get a section, but the whole array goes into
    /// the choice of a default icon.
    /// </summary>
    public async Task ApplyRewards(string itemId, string? itemIcon, ItemData[] rewards, CancellationToken token)
    {
        var reward = rewards[0];
        switch (reward.type)
        {
            case RewardTypeEnum.Currency:
                currencyCountLabel.Value = GuiHelpers.ToNumberString(reward.count);
                currencyCountLabel.Color = Helper.GetCurrencyColor(reward.currencyItem);
                currencyIconImage.Sprite = await LoadIcon();
                currencyContainer.Object.Active = true;
                break;
            case RewardTypeEnum.CardExp:
                await ApplyCard(itemId, reward, token);
                break;
            case RewardTypeEnum.Chest:
                await ApplyChest(itemId, rewards, token);
                break;
            case RewardTypeEnum.RandomCardExp:
                randomCardsAmountLabel.Value = $"x{reward.count}";
                randomCardsIconImage.Sprite = await LoadIcon();
                randomCardsContainer.Object.Active = true;
                break;
            default:
                EngineConsole.LogError($"Reward not supported. Type {reward.type}");
                break;
        }

        // The item's own icon wins; without one, the icon is derived from the rewards.
        Task<Sprite> LoadIcon() => PrizePicture.Load(
            string.IsNullOrEmpty(itemIcon) ? rewardsController.GetDefaultIconByRewards(rewards, RewardIconTypeEnum.Default) : itemIcon, token);
    }

    /// <summary>A line for each currency, one for all cards, and below them the cards by rarity.</summary>
    public async Task ApplyChest(string itemId, ItemData[] rewards, CancellationToken token)
    {
        if (chestsService.GetChest(rewards[0].item ?? "") is not { } chest)
        {
            EngineConsole.LogError($"Failed to show chest '{itemId}': Chest '{rewards[0].item}' not found");
            return;
        }
        var currencies = chest.GetCurrencies().ToArray();
        var cards = chest.GetCards().ToArray();
        // Too many entries are logged but do not stop the display: Zip below ends with the shorter
        // side, so the surplus is left out.
        if (currencies.Length > chestLineViews.Length) LogNoSpace("lines");
        if (cards.Length > chestMiniCardsViews.Length) LogNoSpace("mini cards");

        foreach (var (line, drop) in chestLineViews.Zip(currencies)) line.ApplyCurrency(drop);
        // The cards' total takes the line after the last currency. With two currencies it is the
        // line at index 2; with four there is no such line, so null comes back and the lack of
        // space is logged. The sums cover all rarities, even those without a mini view: 2 to 4 and
        // 1 to 3 cards give 3 to 7.
        if (chestLineViews.ElementAtOrDefault(currencies.Length) is { } cardsLine)
            cardsLine.ApplyCards(cards.Sum(drop => drop.MinAmount), cards.Sum(drop => drop.MaxAmount));
        else LogNoSpace("cards line");
        // The comparison includes equality to keep the cards' line: two currencies leave indexes
        // 0, 1 and 2 active. The mini views have no such extra entry, hence the strict comparison
        // there.
        foreach (var (index, line) in chestLineViews.Index()) line.Object.Active = index <= currencies.Length;
        foreach (var (index, mini) in chestMiniCardsViews.Index()) mini.Object.Active = index < cards.Length;

        chestIcon.Sprite = await PrizePicture.Load(chest.Icon, token);
        await Task.WhenAll(chestMiniCardsViews.Zip(cards, (mini, drop) => mini.ApplyCards(drop, token)));
        // Switched on last, so the chest appears with its picture and all rarity icons in place.
        chestContainer.Object.Active = true;

        void LogNoSpace(string where) => EngineConsole.LogError($"Failed to show chest '{itemId}' reward: No space ({where})");
    }

    async Task ApplyCard(string itemId, ItemData reward, CancellationToken token)
    {
        cardCountLabel.Value = $"x{reward.count}";
        // Without the card there is nothing to draw, so the section stays hidden while title and
        // prices remain usable.
        if (cardService.GetCardSync(new(reward.item)) is not { } card)
        {
            EngineConsole.LogError($"Failed to show offer '{itemId}' reward: Card '{reward.item}' not found");
            return;
        }
        cardProgressBarView.ApplyCard(card);
        await baseCardView.ApplyCard(card, token);
        cardContainer.Object.Active = true;
    }

    /// <summary>
    /// Puts all four sections into one column, where ApplyRewards later activates one. Content
    /// calls this while building the popup.
    /// </summary>
    Stack BuildRewards()
    {
        currencyContainer.With(OnTiles(currencyIconImage, 340), currencyCountLabel);
        randomCardsContainer.With(OnTiles(randomCardsIconImage, 340), randomCardsAmountLabel);
        cardContainer.With(OnTiles(baseCardView, 410).With(cardCountLabel.Pin(.5f, .5f, 270)), cardProgressBarView.Width(420));
        var rarities = Row(16, [.. chestMiniCardsViews.Select(mini => mini.Grow())]);
        chestContainer.With(
            OnTiles(chestIcon, 340), Small("chest_contents", Colors.Sentence, 30), Column(12, chestLineViews), rarities,
            Small("chest_surplus", Colors.Sentence, 30));
        return Column(0, currencyContainer, randomCardsContainer, cardContainer, chestContainer);
    }

    /// <summary>
    /// The tiles come first in the layers and so lie behind the prize, which is centred on them.
    /// </summary>
    static Stack OnTiles(Component prize, float height)
    {
        var tiles = new Image(new TilePattern(22, .5f, .55f, Radius: 480, Tile: 180, Strength: .4f)) { CatchesTaps = false, Color = Colors.Coin };
        return Layers(tiles.Fill(), prize.Pin(.5f, .5f)).On(Well(24, .45f)).Height(height);
    }

    static Image Picture(float size) => new Image { CatchesTaps = false }.Size(size, size);
}
