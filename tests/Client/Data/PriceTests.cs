/*
 * Checks what a price makes of its items: whether anything is owed, which card's experience it
 * asks for, and how an item's currency and source are read, also from JSON.
 */
using Halden.Common;
using Halden.Data;
using Quillfen.Stratum.Data;

namespace Tests;

public class PriceTests
{
    static ItemData Item(RewardTypeEnum type, int count) => new(type, count);

    /// <summary>
    /// An empty price is purchased and free at once, while 0 soft is free but not purchased. One
    /// paid item beside a Free one is enough to make the whole price not free.
    /// </summary>
    public static TheoryData<ItemData[], bool, bool> Prices => new()
    {
        { [], true, true },
        { [new(CurrencyTypeEnum.Soft, 0)], false, true },
        { [new(CurrencyTypeEnum.Soft, 1)], false, false },
        { [Item(RewardTypeEnum.Free, 5), Item(RewardTypeEnum.Free, 5)], false, true },
        { [Item(RewardTypeEnum.Free, 1), new(CurrencyTypeEnum.Soft, 1)], false, false },
    };

    [Theory]
    [MemberData(nameof(Prices))]
    public void A_price_knows_whether_anything_is_to_be_paid(ItemData[] items, bool purchased, bool free)
    {
        var price = new PriceModel(items);
        Assert.Equal((purchased, free), (price.IsPurchased, price.IsFree));
    }

    [Fact]
    public void A_price_takes_the_cards_own_experience()
    {
        var price = new PriceModel([new(new CardId("any"), 10), new(CurrencyTypeEnum.Hard, 5)]).SetCardItems(new("archer", 3));

        Assert.Equal("archer", price.GetAnyItem(RewardTypeEnum.CardExp)!.item);
        // Only the id "any" gives way to the archer: the count stays the price's own 10 and does
        // not become the 3 that came with the card.
        Assert.Equal(10, price.GetItemCount(RewardTypeEnum.CardExp));
        Assert.Equal([CurrencyTypeEnum.Unknown, CurrencyTypeEnum.Hard], price.GetCurrencies());
    }

    [Fact]
    public void An_item_knows_its_currency_and_source()
    {
        var parser = new DataParser();
        var bought = parser.Parse<ItemData>("""{"type": "currency", "item": "token", "count": 3, "source": "store"}""")!;
        var quest = parser.Parse<ItemData>("""{"type": 3, "item": "chest_wood", "source": "quest_7"}""")!;

        Assert.Equal((CurrencyTypeEnum.CasinoToken, RewardSourceEnum.Bank), (bought.currencyItem, bought.sourceType));
        // "store" maps to a known source, so there is no custom name to return and asking for one
        // throws.
        Assert.Throws<InvalidOperationException>(bought.GetCustomSource);
        Assert.Equal((RewardTypeEnum.Chest, "quest_7"), (quest.type, quest.GetCustomSource()));
        Assert.Equal("token", new ItemData(CurrencyTypeEnum.CasinoToken, 3).item);
    }
}
