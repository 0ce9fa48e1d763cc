using Halden.Data;
using Quillfen.Stratum.Data;

namespace Server.Content;

/// <summary>Which cards the copies in chests are of.</summary>
public sealed class ChestRules : IData
{
    /// <summary>Among how many cards the copies of a rarity are shared out.</summary>
    [DataName("kinds_of_cards")] public Dictionary<CardRarityEnum, int> kindsOfCards = [];
    /// <summary>Cards of the last deck are drawn so much more often.</summary>
    [DataName("weight_of_deck_cards")] public int weightOfDeckCards = 1;
    [DataName("coins_for_a_surplus_card")] public Dictionary<CardRarityEnum, int> coinsForASurplusCard = [];
}
