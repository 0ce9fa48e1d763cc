using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Requirements;
using Halden.Shops.Exchanger;

namespace Halden.Shops.SlotMachine;

/// <summary>What the toy machine can show, and what a turn costs.</summary>
public sealed class SlotsService : IService
{
    [ZInject] readonly ExchangeService exchangeService = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly RequirementController requirementController = null!;

    SlotsData data = new();
    PriceModel spinPrice = PriceModel.Empty;

    public async Task LoadService(CancellationToken token)
    {
        data = (await gameDictionaryFactory.SpawnAsync<SlotsData>("slots", token)).Data;
        spinPrice = new(data.spinPrice);
    }

    public PriceModel GetSpinPrice() => spinPrice;
    public bool IsSlotsUnlocked() => requirementController.IsRequirementCompleted(data.reqs);

    /// <summary>The numbers on those symbols of the small reel that nobody wins.</summary>
    public int GetMiniRewardTokenFakeValue() => data.pvpFakeValue;
    public int GetMiniRewardSoftFakeValue() => data.pvpSoftFakeValue;

    /// <summary>An offer of the token shop; null for an unknown one.</summary>
    public ShopItemModel? GetExchangerItem(string exchangeId)
    {
        if (data.exchangerItems.FirstOrDefault(offer => offer.exchangeId == exchangeId) is not { } item) return null;
        if (!exchangeService.TryGetExchange(exchangeId, out var price, out var rewards)) return null;
        return new(exchangeId, null, item.name, null, item.icon, null, null, null, price, rewards);
    }
}
