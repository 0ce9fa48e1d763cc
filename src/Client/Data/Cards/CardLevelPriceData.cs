using Quillfen.Stratum.Data;

namespace Halden.Data.Cards;

/// <summary>What each level of a card costs and brings, by rarity.</summary>
public sealed class CardLevelPriceData : IData
{
    [DataName("start_levels")] public Dictionary<CardRarityEnum, int> startLevels = [];
    [DataName("levelup")] public Dictionary<CardRarityEnum, Dictionary<int, LevelUpData>> levelUps = [];
}

public sealed class LevelUpData : IData
{
    [DataName("price")] public ItemData[] price = [];
    [DataName("rewards")] public ItemData[] rewards = [];
}
