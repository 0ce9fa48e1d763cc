using Halden.Common;
using Halden.Data;

namespace Halden.Shops.PvpShop;

/// <summary>A good that gets dearer with each purchase, or that a film pays once.</summary>
public sealed class PvpShopItemModel(
    PlayerId userId, int itemIndex, int regionIndex, string? adActionId, bool isAdShown, ItemData[] oneReward,
    IEnumerable<PvpShopItemModel.PriceProgression> priceProgressions)
    : ShopItemModel($"{itemIndex}", adActionId, rewards: oneReward)
{
    readonly PriceProgression[] progressions = [.. priceProgressions];

    public int PriceCount => progressions.Length;

    public override bool IsSold() => IsAdvertisement ? isAdShown : base.IsSold();
    public override bool HasAmount(int index) => true;

    public override int GetAmount(int index)
    {
        if (!IsAdvertisement) return progressions[index].GetAmount();
        return IsAvailable ? 1 : 0;
    }

    public override PriceModel[] GetPrices() =>
        IsAdvertisement ? [new(AdActionId!, isAdShown)] : [.. progressions.Select(progression => progression.GetPrice())];

    public override string GetNotificationId(int index) => $"daily_shop_item_{userId.Value}_{regionIndex}_{Id}_{index}";
    public IEnumerable<string> GetNotificationIds() => Enumerable.Range(0, PriceCount).Select(GetNotificationId);

    public bool IsMarkedPrice(int index) => progressions[index].IsMarkedPrice();
    public PriceProgression GetPriceProgression(int index) => progressions[index];
    public void SetAdsShown() => isAdShown = true;

    /// <param name="index">The purchases that were made through it.</param>
    public sealed class PriceProgression(string key, int index, bool unlimited, ItemData[][] prices)
    {
        public string Key => key;

        bool IsOnSale => unlimited || index < prices.Length;

        /// <summary>The purchases that are left; -1 for no limit.</summary>
        public int GetAmount() => unlimited ? -1 : Math.Max(0, prices.Length - index);

        /// <summary>Without any step it is sold out.</summary>
        public PriceModel GetPrice()
        {
            if (prices.Length == 0) return PriceModel.Empty;
            var step = prices[Math.Clamp(index, 0, prices.Length - 1)];
            return IsOnSale ? new(step) : new(step, isPurchased: true);
        }

        /// <summary>The price has changed by a purchase and can be paid again.</summary>
        public bool IsMarkedPrice() => index >= 1 && IsOnSale;

        public void IncreaseProgression() => index++;
    }
}
