using Engine;

namespace Halden.Data;

/// <summary>An offer in any of the shops.</summary>
public class ShopItemModel
{
    readonly PriceModel[] prices;
    float discountStartUnscaledTime, discountTime;

    public ShopItemModel(
        string id, string? adActionId = null, string? name = null, string? description = null, string? icon = null,
        string? headerRibbonIcon = null, string? productName = null, string? productId = null,
        PriceModel[]? prices = null, ItemData[]? rewards = null)
    {
        Id = id;
        AdActionId = adActionId;
        Name = name;
        Description = description;
        Icon = icon;
        HeaderRibbonIcon = headerRibbonIcon;
        this.prices = prices ?? [];
        Rewards = rewards ?? [];
        IsReal = !string.IsNullOrEmpty(productName) || !string.IsNullOrEmpty(productId);
        if (IsReal)
        {
            ProductName = productName;
            ProductId = productId;
        }
    }

    /// <param name="price">The lines of its only price; without any it has none.</param>
    public ShopItemModel(
        string id, string? adActionId, string? name, string? description, string? icon, string? headerRibbonIcon,
        string? productName, string? productId, ItemData[] price, ItemData[] rewards)
        : this(id, adActionId, name, description, icon, headerRibbonIcon, productName, productId,
            price.Length > 0 ? [new PriceModel(price)] : Array.Empty<PriceModel>(), rewards)
    { }

    public string Id { get; }
    /// <summary>The advert that pays for the offer, if any.</summary>
    public string? AdActionId { get; }
    public string? Name { get; }
    public string? Description { get; }
    public string? Icon { get; }
    public string? HeaderRibbonIcon { get; }
    /// <summary>Sold for real money.</summary>
    public bool IsReal { get; }
    public string? ProductName { get; }
    public string? ProductId { get; }
    public virtual ItemData[] Rewards { get; }

    public bool IsAdvertisement => !string.IsNullOrEmpty(AdActionId);

    public bool HasLifeTime { get; set; }
    /// <summary>On the clock of real time since the start.</summary>
    public float LifeRealTimeEnd { get; set; }
    public bool IsAvailable => !HasLifeTime || Clock.Real < LifeRealTimeEnd;

    public bool HasDiscountTime => discountTime > 0;
    /// <summary>When the discount's period ends and the next begins. To set it, give the length of a period that starts now.</summary>
    public float DiscountUnscaledTimeEnd
    {
        get => (float)(Clock.Real + discountTime - (Clock.Real - discountStartUnscaledTime) % discountTime);
        set
        {
            discountStartUnscaledTime = (float)Clock.Unscaled;
            discountTime = value;
        }
    }

    static Clock Clock => Loop.Current.Clock;

    public void SetEndRealTime(float time)
    {
        HasLifeTime = true;
        LifeRealTimeEnd = time;
    }

    public void SetDiscountTime(float period) => DiscountUnscaledTimeEnd = period;

    /// <summary>Every price is paid; store products never are.</summary>
    public virtual bool IsSold() => !IsReal && GetPrices().All(price => price.IsPurchased);
    public virtual bool HasAmount(int index) => false;
    public virtual int GetAmount(int index) => -1;
    public virtual PriceModel[] GetPrices() => prices;
    public virtual string? GetNotificationId(int index) => null;
}
