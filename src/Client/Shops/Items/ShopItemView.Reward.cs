/*
 * Fills a shop tile with its reward. ApplyReward writes the title, chooses a look by the type of
 * the first reward, loads the picture and only then activates the matching container; ClearItem
 * has hidden them all before. Cards and random cards also call ShowRarity, which adds to the title
 * and so must run after it is set. The containers and labels are protected, so that a subclass's
 * Build can place them in its own way.
 */
using Engine;
using Halden.Cards;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.Items;

// What the offer gives. Each kind of reward has a container of its own, and one of them shows.
public partial class ShopItemView
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    protected readonly Stack cardContainer = Layers(), randomCardsContainer = Layers(), currencyContainer = Layers(), chestContainer = Layers();
    protected readonly BaseCardView baseCardView = new(112);
    protected readonly CardProgressBarView cardProgressBarView = new(34);
    protected readonly Image randomCardsIconImage = Picture(), currencyImage = Picture(), chestIconImage = Picture();
    protected readonly Text cardAmountLabel = Outlined("", 42, Colors.Growth), randomCardsAmountLabel = Outlined("", 42);
    protected readonly Text currencyAmountLabel = Outlined("", 42), chestAmountLabel = Outlined("", 42);
    readonly Image patternImage = new(new TilePattern(26, .5f, .45f, Radius: 230, Tile: 120, Strength: .4f)) { CatchesTaps = false };

    /// <summary>
    /// When off, the title stays as it is and the pattern stays hidden.
    /// </summary>
    protected virtual bool ShowsRarity => true;

    /// <summary>Which picture an item gets that brings none of its own.</summary>
    protected virtual RewardIconTypeEnum IconType => RewardIconTypeEnum.Default;

    async Task ApplyReward(ShopItemModel item, CancellationToken token)
    {
        // Emptied first, so an offer without rewards doesn't keep the last title.
        titleLabel.Value = "";
        if (item.Rewards is not [var reward, ..])
        {
            EngineConsole.LogError($"Failed to show reward: Offer '{item.Id}' has no rewards");
            return;
        }
        // The item's own name wins; an empty or null one gives way to a default made from its
        // rewards.
        string titleKey = item.Name is { Length: > 0 } name ? name : rewardsController.GetDefaultNameKeyByRewards(item.Rewards);
        titleLabel.Value = localizationService.LocalizedOrKey(titleKey);
        // Several rewards are shown as one chest, whatever their types.
        bool isBundle = item.Rewards.Length > 1;
        switch (isBundle ? RewardTypeEnum.Chest : reward.type)
        {
            case RewardTypeEnum.Currency:
                currencyAmountLabel.Value = GuiHelpers.ToNumberString(reward.count);
                currencyAmountLabel.Color = Helper.GetCurrencyColor(reward.currencyItem);
                await ShowPicture(currencyImage, currencyContainer);
                break;
            case RewardTypeEnum.CardExp:
                await ApplyCard(reward, token);
                break;
            case RewardTypeEnum.RandomCardExp:
                ShowRarity(dataParser.ParseEnum<CardRarityEnum>(reward.item ?? ""));
                randomCardsAmountLabel.Value = $"x{reward.count}";
                await ShowPicture(randomCardsIconImage, randomCardsContainer);
                break;
            case RewardTypeEnum.Chest:
                // Three chests give "x3" and one gives no number. A bundle gives none either, as
                // the first reward's count would say nothing of the rest.
                chestAmountLabel.Value = !isBundle && reward.count > 1 ? $"x{reward.count}" : "";
                await ShowPicture(chestIconImage, chestContainer);
                break;
            default:
                EngineConsole.LogError($"Failed to show reward: Unknown reward type {reward.type}");
                break;
        }

        async Task ShowPicture(Image image, Stack container)
        {
            // As with the name, the item's own icon comes before the default.
            string? key = item.Icon is { Length: > 0 } icon ? icon : rewardsController.GetDefaultIconByRewards(item.Rewards, IconType);
            image.Sprite = await LoadPicture(key, token);
            // Activated after the load, so the picture of an earlier item isn't shown in the
            // meantime.
            container.Object.Active = true;
        }
    }

    protected virtual Task<Sprite> LoadPicture(string? key, CancellationToken token) => PrizePicture.Load(key, token);

    async Task ApplyCard(ItemData reward, CancellationToken token)
    {
        // An unknown card is logged and its container stays hidden, while the title is already
        // set.
        if (cardService.GetCardSync(new(reward.item)) is not { } card)
        {
            EngineConsole.LogError($"Failed to show reward: Card '{reward.item}' not found");
            return;
        }
        ShowRarity(card.Rarity);
        cardAmountLabel.Value = $"x{reward.count}";
        // A layout that doesn't place the progress bar leaves it without a parent, and it needs no
        // data then.
        if (cardProgressBarView.Object.Parent != null) cardProgressBarView.ApplyCard(card);
        await baseCardView.ToggleMana(false).ApplyCard(card, token);
        cardContainer.Object.Active = true;
    }

    /// <summary>Copies from a chest, or an upgrade, change what the tile says of its card.</summary>
    void OnUserCardChanged(OnUserCardChanged change)
    {
        // The pattern asks for exactly one reward, because a bundle shows as a chest and has no
        // card data to refresh.
        if (currentItem?.Rewards is [{ type: RewardTypeEnum.CardExp } reward] && reward.item == change.CardId.Value) ApplyAgain();
    }

    /// <summary>As a second line of the title, and in the colour of the tiles behind the reward.</summary>
    void ShowRarity(CardRarityEnum rarity)
    {
        if (!ShowsRarity) return;
        var color = Rarity.Of(rarity).Text;
        string name = localizationService.LocalizedOrKey($"rarity_{rarity.ToDataName()}");
        // Red 255, green 128 and blue 0 become FF8000; += keeps the title as the first line.
        titleLabel.Value += $"\n<size=80%><color=#{color.Red:X2}{color.Green:X2}{color.Blue:X2}>{name}</color></size>";
        patternImage.Color = color;
        patternImage.Object.Active = true;
    }
}
