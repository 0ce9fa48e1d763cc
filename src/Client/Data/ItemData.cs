using Halden.Common;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>One line of a reward or a price: what, how many, and where it came from.</summary>
public sealed class ItemData : IData, ICustomData
{
    [DataName("type")] public RewardTypeEnum type;
    /// <summary>A currency by its data name, a card, a chest, a rarity: as the type says.</summary>
    [DataName("item")] public string? item;
    [DataName("count")] public int count;
    [DataName("source")] public string source { get; set => field = value ?? ""; } = "";

    DataParser? dataParser;

    public ItemData() { }

    public ItemData(RewardTypeEnum type, int count)
    {
        this.type = type;
        this.count = count;
    }

    public ItemData(CurrencyTypeEnum currency, int amount) : this(RewardTypeEnum.Currency, amount)
    {
        currencyItem = currency;
        item = currency.ToDataName();
    }

    public ItemData(CardId card, int experience) : this(RewardTypeEnum.CardExp, experience) => item = card.Value;

    public CurrencyTypeEnum currencyItem { get; private set; }
    public RewardSourceEnum sourceType { get; private set; }

    public void Parse(DataParser parser, JToken json)
    {
        dataParser = parser;
        sourceType = parser.ParseEnum<RewardSourceEnum>(source);
        if (type == RewardTypeEnum.Currency) currencyItem = parser.ParseData<CurrencyTypeEnum>(item);
    }

    public RewardSourceEnum GetSource() => sourceType;

    /// <summary>The text of a source that is no known one, such as an offer's id.</summary>
    public string GetCustomSource() => sourceType == RewardSourceEnum.Custom
        ? source
        : throw new InvalidOperationException($"Source type not a custom. Current value {sourceType} ({source})");

    /// <summary>The item as a member of an enum; only of items that were read from JSON.</summary>
    public T GetValue<T>() where T : struct, Enum
    {
        if (dataParser is null) throw new InvalidOperationException("Object isn't parsed");
        return string.IsNullOrEmpty(item) ? default : dataParser.ParseEnum<T>(item);
    }

    public override string ToString() => $"Type:<{type}> {item} = {count}";
}
