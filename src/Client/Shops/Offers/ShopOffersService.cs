using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Shops.Offers;

public sealed class ShopOffersService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    ShopOffersLayoutData groupsDict = new();

    public async Task LoadService(CancellationToken token) =>
        groupsDict = (await gameDictionaryFactory.SpawnAsync<ShopOffersLayoutData>("offers_showcase_layout", token)).Data;

    /// <summary>The line of its group that an offer stands on; empty for an offer without a place.</summary>
    public string GetOfferLine(string offerId) =>
        groupsDict.elements.Values.FirstOrDefault(element => element.meta is OfferSlotTypeMeta slot && slot.offerIdents.Contains(offerId))?.line ?? "";
}
