using Halden.Data;

namespace Halden.Shops.Offers;

/// <summary>A section of the shop: its blocks, and the offers that have a place on its lines.</summary>
public sealed class ShopOfferGroupModel(string groupId, bool isSpecial)
{
    public string GroupId { get; } = groupId;
    public bool IsSpecialOffers { get; } = isSpecial;
    /// <summary>What the player is sent here for; Unknown for most groups.</summary>
    public CurrencyTypeEnum Currency { get; set; }
    public ShopOfferGroupHeaderModel? Header { get; set; }
    public ShopOfferGroupTextBlockModel? TextBlock { get; set; }
    public ShopOfferGroupTimerModel? Timer { get; set; }
    /// <summary>By the names of the lines.</summary>
    public OrderedDictionary<string, List<OfferIdGroup>> OfferIds { get; } = [];

    /// <summary>The ids of all lines, as the layout lists them.</summary>
    public IEnumerable<string> AllOfferIds => OfferIds.Values.SelectMany(line => line).SelectMany(slot => slot.ids);

    public void AddOffers(string line, int order, IEnumerable<string> offerIds)
    {
        OfferIds.TryAdd(line, []);
        OfferIds[line].Add(new([.. offerIds], order));
    }
}

/// <summary>The offers of one slot of the layout; the slots of a line stand by their order.</summary>
public sealed record OfferIdGroup(List<string> ids, int order);
