using System.Runtime.Serialization;
using Newtonsoft.Json;
using static Quillfen.Kinlay.Backend.MarloPaymentPriceRounder;

namespace Quillfen.Kinlay.Backend;

/// <summary>One kind of goods with its items, the cheapest first.</summary>
[JsonObject(MemberSerialization.OptIn)]
public class MarloPaymentProduct<TItem> : IMarloPaymentProduct<TItem> where TItem : MarloPaymentItem, new()
{
    [JsonProperty("title")] string[]? TitleStructure { get; set; }
    [JsonProperty("item_title")] string[]? ItemTitleStructure { get; set; }
    [JsonProperty("dialog_title")] string[]? DialogTitleStructure { get; set; }
    [JsonProperty("descr")] string[]? DescrStructure { get; set; }

    [JsonProperty("id")] public virtual string? Id { get; set => Set(ref field, value); }
    [JsonProperty("items")] public List<TItem> Items { get; set => Set(ref field, value); } = [];
    [JsonProperty("base_price")] public virtual double BasePrice { get; set => Set(ref field, value); }
    /// <summary>Prices are whole multiples of it.</summary>
    [JsonProperty("currency_step")] public virtual double CurrencyStep { get; set; } = 1;
    /// <summary>A divisor, not a percentage.</summary>
    [JsonProperty("discount")] public virtual double Discount { get; set => Set(ref field, value); } = 1;
    [JsonProperty("default")] public virtual bool IsDefault { get; set; }

    public virtual MarloPaymentCurrency? Currency { get; set => Set(ref field, value); }
    public virtual string? Image { get; set; }
    /// <summary>Below 1 there is no limit.</summary>
    public virtual int MaxPrice { get; set; }

    public virtual double Price => BasePrice / Discount;
    public virtual string Title => Localized(TitleStructure);
    public virtual string Description => Localized(DescrStructure);
    public virtual string DialogTitle => Localized(DialogTitleStructure);

    public virtual TItem[] GetItems() => [.. Items];

    /// <summary>A copy of the item for at most this price, with exactly this price.</summary>
    public virtual TItem ItemForPrice(double price)
    {
        price = RoundPrice(price);
        var template = Items.FindLast(one => one.Price <= price) ?? Items.FirstOrDefault();
        var item = (TItem?)template?.Clone() ?? new();
        if (item.Price != price) item.LocalPrice = 0;
        item.Price = price;
        SyncItem(item);
        return item;
    }

    public virtual TItem ItemForLocalPrice(double localPrice, bool lockLocalPrice)
    {
        var item = ItemForPrice((Currency?.ExchangeRate ?? 1) * localPrice);
        if (lockLocalPrice) item.LocalPrice = localPrice;
        return item;
    }

    public virtual TItem ItemForQuantity(long quantity, bool unlimitedPrice) => ItemFor(quantity, unlimitedPrice, item => item.Quantity);
    public virtual TItem ItemForBaseQuantity(long quantity, bool unlimitedPrice) => ItemFor(quantity, unlimitedPrice, item => item.BaseQuantity);

    /// <summary>The copy has items of its own, no image and no highest price.</summary>
    public virtual IMarloPaymentProduct<TItem> Clone()
    {
        var copy = (MarloPaymentProduct<TItem>)MemberwiseClone();
        copy.Image = null;
        copy.MaxPrice = 0;
        copy.Items = Items.ConvertAll(item => (TItem)item.Clone());
        return copy;
    }

    /// <summary>Updates what the items copy from the product.</summary>
    public virtual void MarkItemsDirty() => Items?.ForEach(SyncItem);

    public virtual void SyncItem(TItem item)
    {
        item.ProductID = Id;
        item.Idx = Items.IndexOf(item);
        item.ProductBasePrice = BasePrice;
        item.ProductDiscount = Discount;
        item.Currency = Currency;
        item.TitleL10NStructure = ItemTitleStructure;
        item.DescrL10NStructure = DescrStructure;
        item.ProductImage = Image;
    }

    static string Localized(string[]? structure) =>
        Localization.Make(structure ?? throw new MarloException("Server didn't provided l10n structure for product!"));

    /// <summary>Takes the price per unit of the smallest item that reaches the quantity, rounded up to a whole step.</summary>
    TItem ItemFor(long quantity, bool unlimitedPrice, Func<TItem, long> count)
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
    protected void OnDeserialize(StreamingContext context) => MarkItemsDirty();
}

/// <summary>A product of plain items.</summary>
public class MarloPaymentProduct : MarloPaymentProduct<MarloPaymentItem>;
