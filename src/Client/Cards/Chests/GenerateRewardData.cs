using Halden.Data;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Cards.Chests;

/// <summary>How much of one thing a chest may hold.</summary>
public sealed class GenerateRewardData : IData, ICustomData
{
    /// <summary>The least and the most; a single number is both.</summary>
    [DataName("amount")] public int[] amount = [];
    [DataName("type")] public RewardTypeEnum type;
    [DataName("args/type")] public CurrencyTypeEnum currency;
    [DataName("args/rarity")] public CardRarityEnum rarity;

    /// <summary>What the rule is about; null when chests hold no such thing.</summary>
    public string? Key => type switch
    {
        RewardTypeEnum.Currency => currency.ToString(),
        RewardTypeEnum.CardExp => rarity.ToString(),
        _ => null,
    };

    public void Parse(DataParser parser, JToken token)
    {
        if (amount is [int only]) amount = [only, only];
    }

    public void Add(GenerateRewardData other) => amount = [amount[0] + other.amount[0], amount[1] + other.amount[1]];
}
