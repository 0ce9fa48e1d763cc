/*
 * Turns a name and a count into an item record. The name alone decides the kind: currency,
 * experience, rarity or chest, and failing these a card.
 */
using Halden.Data;
using Quillfen.Stratum.Data;

namespace Server.Content;

/// <summary>Reads the short form of items in the server's rules: "soft 200", "epic 2", "chest_oak 1", "archer 5".</summary>
public static class ItemText
{
    static readonly CurrencyTypeEnum[] currencies =
        [CurrencyTypeEnum.Soft, CurrencyTypeEnum.Hard, CurrencyTypeEnum.CasinoToken, CurrencyTypeEnum.PvpShop];

    public static ItemData[] ReadAll(IEnumerable<string> texts) => [.. texts.Select(text => Read(text))];

    public static ItemData Read(string text)
    {
        string[] parts = text.Split(' ');
        return Read(parts[0], int.Parse(parts[1]));
    }

    static ItemData Read(string name, int count)
    {
        var currency = Array.Find(currencies, currency => currency.ToDataName() == name);
        // Find gives the enum's default when no name matches, so Unknown must be its zero value.
        if (currency != CurrencyTypeEnum.Unknown) return new(currency, count);
        if (name == "exp") return new(RewardTypeEnum.PlayerExp, count);
        if (Enum.TryParse<CardRarityEnum>(name, ignoreCase: true, out _))
            return new(RewardTypeEnum.RandomCardExp, count) { item = name };
        // A name that matched nothing passes unchecked as a card: "archer 5" gives CardExp, 5,
        // with item "archer".
        return new(name.StartsWith("chest_") ? RewardTypeEnum.Chest : RewardTypeEnum.CardExp, count) { item = name };
    }
}
