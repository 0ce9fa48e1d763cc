/*
 * Holds the shop's bank offers, special offers and layout groups in memory, keyed by id.
 * LoadService must run first, since it builds the groups from the layout's elements and the other
 * methods look them up. Server data then enters through SetOffers, UpdateOffers, RemoveOffers and
 * SetSpecialOffers, and a lookup of one offer or group by an unknown id gives null. A group lists
 * the ids of its slots rather than the offers themselves, so GetGroupOffers matches that list
 * against the offers held here. End times are stored apart from the models, so they outlast a
 * replacement of the offers.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.Offers;

/// <summary>The offers that the server has sent, and the groups in which the layout shows them.</summary>
public sealed class ShopOffersService : IService
{
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    readonly Dictionary<string, ShopOfferModel> offers = [];
    readonly OrderedDictionary<string, ShopSpecialOfferModel> specialOffers = [];
    readonly OrderedDictionary<string, ShopOfferGroupModel> groups = [];
    readonly Dictionary<string, float> groupEndRealTime = [];
    ShopOffersLayoutData groupsDict = new();

    public async Task LoadService(CancellationToken token)
    {
        groupsDict = (await gameDictionaryFactory.SpawnAsync<ShopOffersLayoutData>("offers_showcase_layout", token)).Data;
        groups.Clear();
        // Groups are made from the elements, in the order in which each group id first turns up,
        // and GetAllOfferGroups returns them in that order. A group that the layout lists but no
        // element names is not built and leads to the warning below.
        foreach (var elements in groupsDict.elements.Values.GroupBy(element => element.group))
            groups.Add(elements.Key, BuildGroup(elements.Key, elements));
        foreach (string groupId in groupsDict.groups.Keys)
        {
            if (GetOfferGroup(groupId) is { } group) group.Currency = dataParser.ParseEnum<CurrencyTypeEnum>(groupId);
            else EngineConsole.LogWarning($"Group '{groupId}' not found");
        }
    }

    /// <summary>Replaces all offers of the bank.</summary>
    public void SetOffers(IReadOnlyDictionary<string, ShopOneOfferData[]> newGroups)
    {
        // Clears the offers but not groupEndRealTime, so the new offers of a group that has
        // already been given an end get that end too.
        offers.Clear();
        UpdateOffers(newGroups);
    }

    /// <summary>Replaces the offers with the same ids; other offers of the group stay.</summary>
    public void SetOffers(string groupId, IEnumerable<ShopOneOfferData> items)
    {
        // The indexer overwrites, so an id that was held under another group now belongs to this
        // one.
        foreach (var item in items) offers[item.id] = new ShopBaseOfferModel(groupId, item);
        // The fresh models do not carry an end set earlier, so it is applied again; for a built
        // group this also raises OnOfferGroupStateUpdated.
        if (groupEndRealTime.TryGetValue(groupId, out float end)) SetGroupEndRealTime(groupId, end);
    }

    public void UpdateOffers(IReadOnlyDictionary<string, ShopOneOfferData[]> items)
    {
        foreach (var (groupId, records) in items) SetOffers(groupId, records);
    }

    public void RemoveOffers(IEnumerable<string> ids)
    {
        // Ids that are not held are passed over.
        foreach (string id in ids) offers.Remove(id);
    }

    public void SetSpecialOffers(IReadOnlyDictionary<string, ShopSpecialOfferData> offersData)
    {
        specialOffers.Clear();
        // The first group flagged as special takes every special offer, whatever the offer itself
        // says.
        if (groups.Values.FirstOrDefault(group => group.IsSpecialOffers) is { } special)
        {
            foreach (var (id, data) in offersData)
                specialOffers.Add(id, new(id, special.GroupId, data.productName, data.productId, data.endtime, data.client));
        }
        else EngineConsole.LogError("Can't find group for special offers. One of group must have flag is_special");
        // Raised even when no special group was found, because the old special offers are gone by
        // then and listeners have to drop them.
        eventDispatcher.Trigger<OnSpecialOffersSync>();
    }

    /// <summary>From that time on none of the group's offers can be bought, nor those that come later.</summary>
    public void SetGroupEndRealTime(string groupId, float realTime)
    {
        // Stored before the group is looked up, so the time is kept for a later SetOffers even if
        // the group is unknown now.
        groupEndRealTime[groupId] = realTime;
        if (GetOfferGroup(groupId) is not { } group) return;
        group.Timer?.EndRealTime = realTime;
        // GetGroupOffers yields just the ids present in offers, so the indexer cannot miss.
        // SetEndRealTime changes the model and not the dictionary, which keeps the lazy query
        // valid during the loop.
        foreach (string id in GetGroupOffers(groupId)) offers[id].SetEndRealTime(realTime);
        eventDispatcher.Trigger(new OnOfferGroupStateUpdated(groupId));
    }

    /// <summary>An offer of the bank, else a special one.</summary>
    public ShopOfferModel? GetOffer(string offerId) => offers.GetValueOrDefault(offerId) ?? GetSpecialOffer(offerId);

    /// <summary>The line of its group that an offer stands on; empty for an offer without a place.</summary>
    public string GetOfferLine(string offerId) =>
        groupsDict.elements.Values
            .FirstOrDefault(element => element.meta is OfferSlotTypeMeta slot && slot.offerIdents.Contains(offerId))?.line ?? "";

    /// <summary>The ids of those offers of the group that the server has sent.</summary>
    public IEnumerable<string> GetGroupOffers(string groupId) =>
        GetOfferGroup(groupId)?.AllOfferIds.Distinct().Where(offers.ContainsKey) ?? [];

    public ShopOfferGroupModel? GetOfferGroup(string groupId) => groups.GetValueOrDefault(groupId);
    public IEnumerable<ShopOfferGroupModel> GetAllOfferGroups() => groups.Values;
    public ShopSpecialOfferModel? GetSpecialOffer(string offerId) => specialOffers.GetValueOrDefault(offerId);
    public IEnumerable<ShopSpecialOfferModel> GetSpecialOffers() => specialOffers.Values;

    ShopOfferGroupModel BuildGroup(string groupId, IEnumerable<ShopOffersLayoutData.Element> elements)
    {
        // Every group named by an element must be listed in the layout's groups; otherwise this
        // indexer throws and the load fails.
        var group = new ShopOfferGroupModel(groupId, groupsDict.groups[groupId].isSpecial);
        foreach (var element in elements)
        {
            // Element.Parse has picked the class of meta from the element's type, so the class
            // alone decides here. Slots add up within a group, while a second header, text or
            // timer replaces the one before it.
            switch (element.meta)
            {
                case BlockHeaderTypeMeta header:
                    group.Header = new(header.titleLocaleKey, header.tooltipTextKey,
                        header.ySpacing, header.fontSize, header.fontColor, header.ribbonSprite);
                    break;
                case OfferSlotTypeMeta slot:
                    group.AddOffers(element.line, element.order, slot.offerIdents);
                    break;
                case BlockTextTypeMeta text:
                    group.TextBlock = new(text.textKey, text.ySpacing, text.fontSize, text.fontColor);
                    break;
                case BlockTimerTypeMeta timer:
                    group.Timer = new(timer.descKey, timer.descColor);
                    break;
                default: throw new ArgumentOutOfRangeException(nameof(elements), element.type, "Unknown element type");
            }
        }
        return group;
    }
}
