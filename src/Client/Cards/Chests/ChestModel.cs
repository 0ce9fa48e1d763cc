/*
 * Joins a chest's id with its data and offers both for reading. Looks are passed straight through
 * from ChestsData, while GetCurrencies and GetCards turn its drop rules into ranges of amounts,
 * one for each rule.
 */
using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Cards.Chests;

public sealed class ChestModel(string chestId, ChestsData data)
{
    public string ChestId { get; } = chestId;
    public string? Name => data.name;
    public string? Description => data.description;
    public string? Icon => data.icon;
    public string? OpenedIcon => data.openedIcon;
    public string? Preview => data.preview;
    public Rgba MainHighlightColor => data.mainHighlightColor;
    public Rgba SecondHighlightColor => data.secondHighlightColor;

    /// <summary>
    /// The rules are filtered anew each time the result is enumerated. The first number of a rule's
    /// amount is taken as the minimum, the second as the maximum.
    /// </summary>
    public IEnumerable<CurrencyReward> GetCurrencies() =>
        data.GenerateRewards
            .Where(rule => rule.type == RewardTypeEnum.Currency)
            .Select(rule => new CurrencyReward(rule.currency, rule.amount[0], rule.amount[1]));

    public IEnumerable<CardReward> GetCards() =>
        data.GenerateRewards.Where(rule => rule.type == RewardTypeEnum.CardExp).Select(rule => new CardReward(rule.rarity, rule.amount[0], rule.amount[1]));

    /// <summary>
    /// One chest as an item, known by its id.
    /// </summary>
    public ItemData ToItemData() => new(RewardTypeEnum.Chest, 1) { item = ChestId };

    public readonly record struct CurrencyReward(CurrencyTypeEnum Currency, int MinAmount, int MaxAmount)
    {
        /// <summary>
        /// False for 3 to 3, true for 3 to 5.
        /// </summary>
        public bool HasRange => MinAmount != MaxAmount;
    }

    public readonly record struct CardReward(CardRarityEnum Rarity, int MinAmount, int MaxAmount)
    {
        public bool HasRange => MinAmount != MaxAmount;
    }
}
