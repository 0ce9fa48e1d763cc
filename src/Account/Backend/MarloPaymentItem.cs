using System.Globalization;
using Newtonsoft.Json;
using Quillfen.Kinlay.Payments;

namespace Quillfen.Kinlay.Backend;

/// <summary>Something to buy: its price, and how much of the product one gets for it.</summary>
[JsonObject(MemberSerialization.OptIn)]
public class MarloPaymentItem
{
    double customPrice, localPrice;
    string? title, descr;

    [JsonProperty("price")] public double InitPrice { get; private set; }
    [JsonProperty("bonus")] public virtual double Bonus { get; set; }
    [JsonProperty("quantity")] long? FixedBaseQuantity { get; set; }
    /// <summary>Null when the store does not know the item.</summary>
    [JsonProperty("sku_info")] public virtual ISKUInfo? SKUInfo { get; set; }

    // The product hands these to its items.
    public virtual string? ProductID { get; set; }
    public virtual string? ProductImage { get; set; }
    public virtual double ProductBasePrice { get; set; }
    public virtual double ProductDiscount { get; set; }
    public virtual MarloPaymentCurrency? Currency { get; set; }
    /// <summary>The place in the product's list; -1 outside of it.</summary>
    public virtual int Idx { get; set; }
    public string[]? TitleL10NStructure { get; set; }
    public string[]? DescrL10NStructure { get; set; }

    /// <summary>In the default currency. 0 brings the catalogue's price back.</summary>
    public virtual double Price
    {
        get => customPrice != 0 ? customPrice : InitPrice;
        set => customPrice = value;
    }

    /// <summary>In the store's currency; follows the exchange rate until the store has named a price.</summary>
    public virtual double LocalPrice
    {
        get => localPrice != 0 ? localPrice : Price / (Currency?.ExchangeRate ?? 1);
        set => localPrice = MarloPaymentPriceRounder.RoundPrice(value);
    }

    /// <summary>Of one unit of the product.</summary>
    public virtual double ProductPrice => ProductBasePrice / ProductDiscount;
    public virtual long BaseQuantity => Whole(FixedBaseQuantity is { } quantity ? ProductDiscount * quantity : Price / ProductPrice);
    public virtual long BonusQuantity => Whole(Bonus * ProductDiscount * Price / (InitPrice == 0 ? 1 : InitPrice));
    public virtual long Quantity => BaseQuantity + BonusQuantity;

    public virtual string? Title
    {
        get => title ?? (TitleL10NStructure == null ? null : Localization.Make(TitleL10NStructure, Quantity, BonusQuantity));
        set => title = value;
    }

    public virtual string? Descr
    {
        get => descr ?? (DescrL10NStructure == null ? null : Localization.Make(DescrL10NStructure));
        set => descr = value;
    }

    public virtual string GetDisplayLocalPrice()
    {
        double price = MarloPaymentPriceRounder.RoundPrice(LocalPrice);
        bool isSocial = Currency?.IsVirualSocialCurrency ?? false;
        string key = "payment.price." + (isSocial ? MarloHelper.Instance?.Kinlay.Application?.Provider?.Name : Currency?.Id);
        return Localization.Find(Localization.ClientDictionary, key, price)
            ?? $"{price.ToString(CultureInfo.CurrentCulture)} {(isSocial ? key : Currency?.Id)}";
    }

    public virtual MarloPaymentItem Clone() => (MarloPaymentItem)MemberwiseClone();
    public override string ToString() => MarloHelper.Serialize(this);

    static long Whole(double quantity) => (long)Math.Round(quantity);
}
