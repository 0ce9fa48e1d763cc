/*
 * Turns a reward into the key of a picture, a loaded sprite or the key of a title. The reward's
 * type picks the branch: currency goes through GetCurrencyIcon, cards end in a picture for their
 * rarity, and chests, arenas and biomes are looked up in their services. A failed lookup yields
 * null or an empty key instead of an exception, and the sprite overloads replace either with the
 * question mark. Nothing is cached here, so each call asks the services again.
 */
using Engine;
using Halden.Cards.Chests;
using Halden.Combat.Arenas;
using Halden.Combat.Biomes;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Wallet;
using Halden.Shops.Offers;
using Halden.Shops.SlotMachine;
using Halden.Ui.Pools;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Cards.Rewards;

// How rewards look and are called where nothing better is known. Of a bundle the first item counts.
public sealed partial class RewardsController
{
    [ZInject] readonly ArenaService arenaService = null!;
    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly ChestsService chestsService = null!;
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly RewardsService rewardsService = null!;
    [ZInject] readonly ShopOffersService shopOffersService = null!;
    [ZInject] readonly SlotsService slotsService = null!;
    [ZInject] readonly WalletController walletController = null!;

    /// <summary>The key of the picture; null or empty for what the game does not know.</summary>
    public string? GetDefaultIconByRewards(IEnumerable<ItemData> rewards, RewardIconTypeEnum type) => GetDefaultIconByRewards(rewards.First(), type);

    /// <summary>
    /// A type without an arm throws, and ChestStart and ChestEnd are among them. The sprite
    /// overload is not async and works out the key first, so there the exception reaches the caller
    /// directly and not through the task. The guarded Chest arm has to stay above the plain one,
    /// which would otherwise take the small bubble icon's cases too.
    /// </summary>
    public string? GetDefaultIconByRewards(ItemData reward, RewardIconTypeEnum type) => reward.type switch
    {
        RewardTypeEnum.Currency => GetCurrencyIcon(reward, type),
        RewardTypeEnum.CardExp or RewardTypeEnum.CardUnlock => GetCardIcon(reward, type),
        RewardTypeEnum.Chest when type != RewardIconTypeEnum.Default => Blueprints.GetBubbleBlueprint("chestSmallIconSpriteReference"),
        RewardTypeEnum.Chest => FindChest(reward)?.Icon,
        RewardTypeEnum.GameMetaUnlock => "meta_" + reward.item,
        RewardTypeEnum.RandomCardExp => GetRandomCardIcon(reward, type),
        RewardTypeEnum.ArenaUnlock => arenaService.GetArena(reward.item ?? "")?.Icon,
        RewardTypeEnum.BiomeUnlock => biomeService.GetBiome(reward.item)?.Preview,
        RewardTypeEnum.PlayerExp => "icons/experience",
        RewardTypeEnum.PvpShopExp => "icons/level_star",
        RewardTypeEnum.Rating => "icons/trophy",
        RewardTypeEnum.Free => "icons/gift",
        _ => throw new ArgumentOutOfRangeException("type", reward.type, "Unknown reward type"),
    };

    /// <summary>
    /// First throws on an empty sequence, so the caller must have at least one reward. Only the
    /// title lookup has an answer for an empty bundle.
    /// </summary>
    public Task<Sprite> GetDefaultIconByRewards(IEnumerable<ItemData> rewards, RewardIconTypeEnum type, CancellationToken token) =>
        GetDefaultIconByRewards(rewards.First(), type, token);

    /// <summary>A question mark stands for what the game does not know.</summary>
    public Task<Sprite> GetDefaultIconByRewards(ItemData reward, RewardIconTypeEnum type, CancellationToken token) =>
        Assetry.LoadAssetAsync<Sprite>(GetDefaultIconByRewards(reward, type) is { Length: > 0 } key ? key : "icons/question", token);

    /// <summary>Coins look different by where they come from: an exploration, a shop.</summary>
    public string? GetCurrencyIcon(ItemData reward, RewardIconTypeEnum type)
    {
        bool isSoft = reward.currencyItem == CurrencyTypeEnum.Soft;
        // The arms are tried from the top, and a failed guard moves on to the next. Soft currency
        // from SurvivalExplore asks for "pve_soft_explore", but hard currency from there drops to
        // the last arm and is looked up by its item. A Custom source counts as a shop offer first;
        // if that offer is Special or has no icon, the slot machine's exchanger is asked, and then
        // the last arm.
        string? icon = reward.sourceType switch
        {
            RewardSourceEnum.SurvivalExplore when isSoft => rewardsService.GetIcon("pve_soft_explore", type),
            RewardSourceEnum.SurvivalSurvive when isSoft => rewardsService.GetIcon("pve_soft", type),
            RewardSourceEnum.Custom when shopOffersService.GetOffer(reward.source) is { OfferType: not OfferTypeEnum.Special } offer
                && !string.IsNullOrEmpty(offer.Icon) => offer.Icon,
            RewardSourceEnum.Custom when slotsService.GetExchangerItem(reward.source) is { } sold => sold.Icon,
            _ => rewardsService.GetIcon(reward.item ?? "", type),
        };
        // Only null falls back to the wallet's picture, as when RewardsService has no entry for
        // the id. An empty path is returned as it is.
        return icon ?? walletController.GetCurrencyIconPath(reward.currencyItem);
    }

    /// <summary>The key of the title.</summary>
    public string GetDefaultNameKeyByRewards(IEnumerable<ItemData> rewards) => rewards.FirstOrDefault() switch
    {
        null => "confirm_default_title_empty",
        { type: RewardTypeEnum.Currency } reward => $"currency_{reward.item}_name",
        { type: RewardTypeEnum.CardExp } reward => $"card_{reward.item}_name",
        { type: RewardTypeEnum.Chest } reward when FindChest(reward)?.Name is { } name => name,
        { type: RewardTypeEnum.GameMetaUnlock } reward => reward.item ?? "",
        { type: RewardTypeEnum.RandomCardExp } reward => $"random_card_{reward.item}",
        { } reward => $"confirm_default_title_{dataParser.GetEnumDataName(reward.type)}",
    };

    string? GetCardIcon(ItemData reward, RewardIconTypeEnum type)
    {
        // Cards from the camps share one picture, whatever their rarity. This comes before the
        // lookup, so the card itself need not be known.
        if (reward.sourceType == RewardSourceEnum.SurvivalCamps) return rewardsService.GetIcon("pve_cards", type);
        if (cardService.GetCardSync(new(reward.item)) is { } card) return GetRarityIcon(card.Rarity);
        EngineConsole.LogWarning($"Failed to get default icon for card '{reward.item}'");
        return "";
    }

    string? GetRandomCardIcon(ItemData reward, RewardIconTypeEnum type)
    {
        // There is no picture without a background for a random card: that case is logged and
        // gives null. For the other styles the item holds the name of a rarity, not the id of a
        // card.
        if (type != RewardIconTypeEnum.NoBackground) return GetRarityIcon(dataParser.ParseEnum<CardRarityEnum>(reward.item ?? ""));
        EngineConsole.LogError("Unsupported reward icon type (rarity) " + type);
        return null;
    }

    /// <summary>
    /// Null after logging when the chest is unknown. The picture's key is then null, and the title
    /// falls through to the general one made from the reward's type.
    /// </summary>
    ChestModel? FindChest(ItemData reward)
    {
        var chest = chestsService.GetChest(reward.item ?? "");
        if (chest == null) EngineConsole.LogError($"Chest '{reward.item}' not found");
        return chest;
    }

    /// <summary>
    /// The enum member's name is part of the asset key: Epic gives "rarities/Epic". Renaming a
    /// member therefore changes which asset is asked for.
    /// </summary>
    static string GetRarityIcon(CardRarityEnum rarity) => $"rarities/{rarity}";
}
