namespace Halden.Data.Cards;

/// <summary>The levels of one rarity's cards.</summary>
public sealed class CardLevelPriceModel(CardRarityEnum rarity, CardLevelPriceData data)
{
    readonly Dictionary<int, LevelUpData> levels = data.levelUps[rarity];

    public CardRarityEnum Rarity { get; } = rarity;
    public int StartLevel { get; } = data.startLevels[rarity];
    public int MaxLevel { get; } = data.levelUps[rarity].Keys.DefaultIfEmpty().Max();

    /// <summary>What reaching the level costs; nothing for a level that there is not.</summary>
    public ItemData[] GetCost(int level) => levels.GetValueOrDefault(level)?.price ?? [];
    public ItemData[] GetRewards(int level) => levels.GetValueOrDefault(level)?.rewards ?? [];
}
