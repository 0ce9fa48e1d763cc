using Halden.Common;

namespace Halden.Data;

/// <summary>What something costs.</summary>
public sealed class PriceModel
{
    public static readonly PriceModel Empty = new([]);

    readonly ItemData[] items = [];
    readonly CurrencyTypeEnum[] currencies = [];

    /// <param name="items">Kept, not copied.</param>
    public PriceModel(ItemData[] items, bool isPurchased, float discount = 0)
    {
        this.items = items;
        currencies = [.. items.Select(item => item.type == RewardTypeEnum.Currency ? item.currencyItem : CurrencyTypeEnum.Unknown)];
        IsFree = items.Sum(item => item.count) < 1 || items.All(item => item.type == RewardTypeEnum.Free);
        IsPurchased = isPurchased;
        Discount = discount;
    }

    public PriceModel(ItemData[] items) : this(items, items.Length == 0) { }

    public PriceModel(PriceModel price, bool isPurchased)
    {
        items = price.items;
        currencies = price.currencies;
        IsFree = price.IsFree;
        IsAdvert = price.IsAdvert;
        IsPurchased = isPurchased;
    }

    public PriceModel(bool isFree, bool isPurchased)
    {
        IsFree = isFree;
        IsPurchased = isPurchased;
    }

    /// <summary>A price that is paid by watching an advert.</summary>
    public PriceModel(string adActionId, bool isPurchased) : this(isFree: true, isPurchased) => IsAdvert = adActionId.Length > 0;

    public bool IsPurchased { get; }
    public bool IsFree { get; }
    public bool IsAdvert { get; }
    /// <summary>The part that is taken off the full price: 0.25 for 25 percent.</summary>
    public float Discount { get; }

    public ItemData? GetAnyItem(RewardTypeEnum type) => Array.Find(items, item => item.type == type);
    public int GetItemCount(RewardTypeEnum type) => items.Where(item => item.type == type).Sum(item => item.count);
    public ItemData[] GetItems() => items;
    /// <summary>One for each item; Unknown where it is no currency.</summary>
    public CurrencyTypeEnum[] GetCurrencies() => currencies;

    /// <summary>
    /// Asks for experience of this card. The prices of all cards of one rarity share their items, so call this right
    /// before reading or paying the price.
    /// </summary>
    public PriceModel SetCardItems(CardId card)
    {
        for (int i = 0; i < items.Length; i++)
            if (items[i].type == RewardTypeEnum.CardExp) items[i] = new ItemData(card, items[i].count);
        return this;
    }
}
