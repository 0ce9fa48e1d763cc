using System.Runtime.Serialization;
using Newtonsoft.Json;
using static Quillfen.Kinlay.Backend.MarloPaymentPriceRounder;

namespace Quillfen.Kinlay.Backend;

/// <summary>One kind of goods with its items, the cheapest first.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class MarloPaymentProduct : IMarloPaymentProduct
{
    [JsonProperty("title")] string[]? title;
    [JsonProperty("item_title")] string[]? itemTitle;
    [JsonProperty("dialog_title")] string[]? dialogTitle;
    [JsonProperty("descr")] string[]? descr;

    [JsonProperty("id")] public string? Id { get; set => Set(ref field, value); }
    [JsonProperty("items")] public List<MarloPaymentItem> Items { get; set => Set(ref field, value); } = [];
    [JsonProperty("base_price")] public double BasePrice { get; set => Set(ref field, value); }
    /// <summary>Prices are whole multiples of it.</summary>
    [JsonProperty("currency_step")] public double CurrencyStep { get; set; } = 1;
    /// <summary>A divisor, not a percentage.</summary>
    [JsonProperty("discount")] public double Discount { get; set => Set(ref field, value); } = 1;
    [JsonProperty("default")] public bool IsDefault { get; set; }

    public MarloPaymentCurrency? Currency { get; set => Set(ref field, value); }
    public string? Image { get; set; }
    /// <summary>Below 1 there is no limit.</summary>
    public int MaxPrice { get; set; }

    public double Price => BasePrice / Discount;
    public string Title => Localized(title);
    public string Description => Localized(descr);
    public string DialogTitle => Localized(dialogTitle);

    public MarloPaymentItem[] GetItems() => [.. Items];

    /// <summary>A copy of the item for at most this price, with exactly this price.</summary>
    public MarloPaymentItem ItemForPrice(double price)
    {
        price = RoundPrice(price);
        var item = (Items.FindLast(one => one.Price <= price) ?? Items.FirstOrDefault())?.Clone() ?? new();
        if (item.Price != price) item.LocalPrice = 0;
        item.Price = price;
        SyncItem(item);
        return item;
    }

    public MarloPaymentItem ItemForLocalPrice(double localPrice, bool lockLocalPrice)
    {
        var item = ItemForPrice((Currency?.ExchangeRate ?? 1) * localPrice);
        if (lockLocalPrice) item.LocalPrice = localPrice;
        return item;
    }

    public MarloPaymentItem ItemForQuantity(long quantity, bool unlimitedPrice) => ItemFor(quantity, unlimitedPrice, item => item.Quantity);
    public MarloPaymentItem ItemForBaseQuantity(long quantity, bool unlimitedPrice) => ItemFor(quantity, unlimitedPrice, item => item.BaseQuantity);

    public MarloPaymentProduct Clone() => new()
    {
        Id = Id,
        BasePrice = BasePrice,
        CurrencyStep = CurrencyStep,
        Discount = Discount,
        IsDefault = IsDefault,
        Currency = Currency,
        title = title,
        itemTitle = itemTitle,
        dialogTitle = dialogTitle,
        descr = descr,
        Items = [.. Items.Select(item => item.Clone())],
    };

    /// <summary>Hands all items anew what they take from the product.</summary>
    public void MarkItemsDirty() => Items?.ForEach(SyncItem);

    public void SyncItem(MarloPaymentItem item)
    {
        item.ProductID = Id;
        item.Idx = Items.IndexOf(item);
        item.ProductBasePrice = BasePrice;
        item.ProductDiscount = Discount;
        item.Currency = Currency;
        item.TitleL10NStructure = itemTitle;
        item.DescrL10NStructure = descr;
        item.ProductImage = Image;
    }

    static string Localized(string[]? structure) =>
        Localization.Make(structure ?? throw new MarloException("Server didn't provided l10n structure for product!"));

    /// <summary>Takes the price per unit of the smallest item that reaches the quantity, rounded up to a whole step.</summary>
    MarloPaymentItem ItemFor(long quantity, bool unlimitedPrice, Func<MarloPaymentItem, long> count)
    {
        if (quantity < 1) return ItemForPrice(0);
        int tier = Items.Count - 1;
        while (tier > 0 && count(ItemForPrice(Items[tier].Price - CurrencyStep)) >= quantity) tier--;
        double price = tier < 0 ? 0 : Math.Ceiling(Items[tier].Price * quantity / count(Items[tier]) / CurrencyStep) * CurrencyStep;
        return ItemForPrice(MaxPrice >= 1 && !unlimitedPrice ? Math.Min(price, MaxPrice) : price);
    }

    void Set<T>(ref T field, T value)
    {
        field = value;
        MarkItemsDirty();
    }

    [OnDeserialized]
    void OnDeserialize(StreamingContext context) => MarkItemsDirty();
}
