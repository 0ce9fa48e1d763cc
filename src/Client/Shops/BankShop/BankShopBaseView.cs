/*
 * Builds the shop's list and keeps it up to date by offer and group id. ApplyOffers goes through
 * the groups one after another: CreateBlocks adds header, text and timer, then CreateBaseOffers
 * fills lines with tiles or CreateSpecialOffers adds banners. The dictionaries remember these
 * pieces, so that UpdateOffer, RemoveOffer and UpdateSpecialOffers can find the one to change.
 * Clicks pass OnOfferClick and leave as onOfferPurchase, while a tile with a life time starts its
 * own wait in UpdateAtEndOfLife. JumpTo scrolls to a tile or group found in the same dictionaries.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Services.Ads;
using Halden.Shops.BankShop.Blocks;
using Halden.Shops.Items;
using Halden.Shops.Offers;
using Halden.Shops.PurchaseConfirm;
using Halden.Ui;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.BankShop;

/// <summary>The shop as a list of groups. It is built once; later changes touch only the blocks that they concern.</summary>
public abstract class BankShopBaseView : BaseView
{
    const float jumpSeconds = .5f, roomAboveTarget = 200;

    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly BankShopFactory bankShopFactory = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly PurchaseConfirmPopupPresenter purchaseConfirmPopupPresenter = null!;
    [ZInject] readonly ShopOffersService shopOffersService = null!;
    protected readonly Stack list = Column(32);
    protected readonly Dictionary<string, ShopItemView> offerViews = [];
    protected readonly Dictionary<string, BankShopSpecialView> specialViews = [];
    protected readonly Dictionary<string, BankShopHeaderView> headerViews = [];
    protected readonly Dictionary<string, BankShopTimerView> timerViews = [];
    /// <summary>
    /// Nodes by group id and, in each, lines by line id; a group of banners has no lines, which
    /// HideEmptyGroups goes by.
    /// </summary>
    readonly Dictionary<string, (SceneObject Node, Dictionary<string, SceneObject> Lines)> groups = [];
    /// <summary>The end of life that each tile waits for, so that none waits twice.</summary>
    readonly Dictionary<string, float> awaitedEnds = [];
    Tween? jumpSequence;

    /// <summary>The player has chosen an offer that can be bought; with whether he has to confirm it, and its place.</summary>
    public event Action<ShopItemModel, bool, Vector2>? onOfferPurchase;

    public async Task ApplyOffers(IEnumerable<ShopOfferGroupModel> groups, CancellationToken token)
    {
        token = this.GetTokenWithDestroy(token);
        foreach (var group in groups)
        {
            var node = GetOrCreateGroup(group.GroupId);
            await CreateBlocks(group, node, token);
            if (group.IsSpecialOffers) await CreateSpecialOffers(group, node, token);
            else await CreateBaseOffers(group, token);
        }
    }

    /// <summary>
    /// New groups go to the end of the list, so the first call for an id fixes its place.
    /// </summary>
    public SceneObject GetOrCreateGroup(string groupId)
    {
        if (groups.TryGetValue(groupId, out var known)) return known.Node;
        var node = Column(16).Named($"group_{groupId}").Object;
        list.Object.Add(node);
        groups.Add(groupId, (node, []));
        return node;
    }

    public SceneObject GetOrCreateGroupLine(string groupId, string lineId)
    {
        if (!groups.TryGetValue(groupId, out var group)) throw new ArgumentException($"Group '{groupId}' not found");
        if (group.Lines.TryGetValue(lineId, out var known)) return known;
        var line = Row(24).Pad(16, 0, 16, 8).Named($"line_{lineId}").Object;
        group.Node.Add(line);
        group.Lines.Add(lineId, line);
        return line;
    }

    // Tiles

    public bool IsOfferExists(string offerId) => offerViews.ContainsKey(offerId);

    /// <summary>As a tile or as a banner.</summary>
    public bool IsOfferShown(string offerId) => IsOfferExists(offerId) || specialViews.ContainsKey(offerId);

    public async Task CreateBaseOffers(ShopOfferGroupModel group, CancellationToken token)
    {
        foreach (var (lineId, offerIds) in LinesOf(group))
        {
            var line = GetOrCreateGroupLine(group.GroupId, lineId);
            foreach (string id in offerIds)
            {
                if (shopOffersService.GetOffer(id) is { } offer) await CreateTile(offer, line, token);
                else EngineConsole.Log($"Can't create offer: Offer '{id}' not found (group {group.GroupId})");
            }
        }
        HideEmptyGroups();
    }

    /// <summary>An offer that comes later stands first on its line.</summary>
    public async Task CreateBaseOffer(ShopOfferModel offer, CancellationToken token)
    {
        // Only a group and line that exist already can take a later offer; otherwise an error is
        // logged and nothing is added.
        if (!groups.TryGetValue(offer.GroupId, out var group))
            EngineConsole.LogError("Create offer when group was not created is not supported yet");
        else if (!group.Lines.TryGetValue(shopOffersService.GetOfferLine(offer.Id), out var line))
            EngineConsole.LogError("Create offer when line was not created is not supported yet");
        else (await CreateTile(offer, line, this.GetTokenWithDestroy(token))).Object.Index = 0;
        HideEmptyGroups();
    }

    /// <summary>
    /// Tiles are looked up before banners. If the offer is gone from the service, a tile stays as
    /// it is, while a banner is removed.
    /// </summary>
    public async Task UpdateOffer(string offerId, CancellationToken token)
    {
        if (offerViews.TryGetValue(offerId, out var tile))
        {
            if (shopOffersService.GetOffer(offerId) is not { } offer) return;
            await tile.ApplyItem(offer, token);
            // Lasts until the offer's end of life if this call starts the wait, so the caller's
            // await can take that long.
            await UpdateAtEndOfLife(offer, token);
        }
        else if (specialViews.TryGetValue(offerId, out var banner))
        {
            if (shopOffersService.GetSpecialOffer(offerId) is { } offer) await banner.ApplyOffer(offer, isPopup: false, token);
            else RemoveSpecialOffer(banner.Offer!, banner);
        }
        else EngineConsole.LogError($"Failed to update offer: Offer '{offerId}' not found");
    }

    /// <param name="delay">Seconds of real time.</param>
    public async Task UpdateOffer(string offerId, double delay, CancellationToken token)
    {
        // The tile is looked up only after the wait, since it may have been removed meanwhile.
        // ApplyItem is called directly, so no new wait begins.
        await Wait.Seconds(delay, Timing.Real, token);
        if (!offerViews.TryGetValue(offerId, out var tile)) EngineConsole.LogError($"Failed to deactivate offer: Offer '{offerId}' not found");
        else if (shopOffersService.GetOffer(offerId) is { } offer) await tile.ApplyItem(offer, token);
    }

    public void RemoveOffer(string offerId)
    {
        if (offerViews.Remove(offerId, out var tile)) tile.Object.Destroy();
        HideEmptyGroups();
    }

    public void UpdateGroupTimer(string groupId)
    {
        if (shopOffersService.GetOfferGroup(groupId)?.Timer is { } timer) timerViews.GetValueOrDefault(groupId)?.ApplyTimer(timer);
    }

    /// <summary>
    /// Tiles and banners both come here before a purchase: sold goods and adverts that are not
    /// available end with a log line. The flag passed on says that the player has to confirm, which
    /// is true for all but special offers.
    /// </summary>
    public void OnOfferClick(ShopItemModel? item, Vector2 worldPos)
    {
        if (item == null) return;
        if (item.IsSold()) EngineConsole.Log($"Failed to choose '{item.Id}': Sold");
        else if (item.IsAdvertisement && !adsService.IsAvailable(item.AdActionId!))
            EngineConsole.Log($"Failed to choose '{item.Id}': Advert isn't available");
        else onOfferPurchase?.Invoke(item, item is not ShopSpecialOfferModel, worldPos);
    }

    // Banners. Their group is hidden while it has none, and so keeps its place and its blocks for a later one.

    /// <summary>Gives the number of new banners.</summary>
    public async Task<int> CreateSpecialOffers(ShopOfferGroupModel group, SceneObject groupNode, CancellationToken token)
    {
        int count = 0;
        foreach (string id in LinesOf(group).SelectMany(line => line.OfferIds))
        {
            // Banners that exist are kept, so the call can be repeated for a group when one more
            // offer arrives.
            if (specialViews.ContainsKey(id) || shopOffersService.GetSpecialOffer(id) is not { } offer) continue;
            groupNode.Active = true;
            var banner = await bankShopFactory.CreateSpecialOffer(offer, groupNode, token);
            banner.onBuyClick += () => OnOfferClick(offer, Rect.Position);
            banner.onTimerEnds += () => OnOfferTimerEnds(offer, banner);
            specialViews.Add(id, banner);
            count++;
        }
        // Counts older banners too, so a call that adds none does not hide those.
        groupNode.Active = specialViews.Count > 0;
        return count;
    }

    public async Task UpdateSpecialOffers(CancellationToken token)
    {
        // With two new offers in one group, the first pass creates both banners and the second
        // finds them there and adds none.
        foreach (var offer in shopOffersService.GetSpecialOffers().Where(offer => !specialViews.ContainsKey(offer.Id)).ToArray())
        {
            if (shopOffersService.GetOfferGroup(offer.GroupId) is { } group)
                await CreateSpecialOffers(group, GetOrCreateGroup(group.GroupId), this.GetTokenWithDestroy(token));
            else EngineConsole.LogError($"Can't find group {offer.GroupId} for offer {offer.Id}");
        }
        foreach (var (id, banner) in specialViews.ToArray())
            if (shopOffersService.GetSpecialOffer(id) == null) RemoveSpecialOffer(banner.Offer!, banner);
    }

    public void OnOfferTimerEnds(ShopSpecialOfferModel offer, BankShopSpecialView banner) => RemoveSpecialOffer(offer, banner);

    public void RemoveSpecialOffer(ShopSpecialOfferModel offer, BankShopSpecialView banner)
    {
        specialViews.Remove(offer.Id);
        banner.Object.Destroy();
        // Checked after the removal above, so the last banner takes its group out of sight.
        if (specialViews.Count == 0) GetOrCreateGroup(offer.GroupId).Active = false;
        // The popup may be asking about the offer that has just gone; it is closed whichever offer
        // it shows.
        if (purchaseConfirmPopupPresenter.IsShown) purchaseConfirmPopupPresenter.CloseWindow();
    }

    // Scrolling

    /// <param name="id">Of an offer, else of a group.</param>
    public void JumpTo(string id)
    {
        // A running scroll is brought to its end first, so two do not pull at the list together.
        jumpSequence?.Complete();
        jumpSequence = null;
        // Fresh tiles may not have been laid out yet, and the target's place is measured below.
        Rect.LayoutNow();
        var target = offerViews.GetValueOrDefault(id)?.Object ?? groups.GetValueOrDefault(id).Node;
        if (target == null) EngineConsole.LogWarning($"Failed jumping to group '{id}': Group not found");
        else jumpSequence = CreateJumpSequence(target.Rect);
    }

    /// <summary>Brings the target's upper edge to just below the top bar.</summary>
    public virtual Tween? CreateJumpSequence(RectTransform target)
    {
        if (list.Object.GetAbove<ScrollView>() is not { } scrollRect) return null;
        // The content's Y grows upwards: an edge at -900 lies 900 deep, and the list scrolls to
        // 700, which leaves 200 free above it.
        float depth = -scrollRect.Content.ToLocal(target.Corner(1)).Y;
        return scrollRect.DOVerticalAnchorPosY(depth - roomAboveTarget, jumpSeconds, pivot: 0);
    }

    /// <summary>
    /// Lines come in ordinal order of their keys, so "10" stands before "2"; within a line, slots
    /// go by their order number and keep the sequence of their ids.
    /// </summary>
    static IEnumerable<(string LineId, IEnumerable<string> OfferIds)> LinesOf(ShopOfferGroupModel group) =>
        group.OfferIds.OrderBy(line => line.Key, StringComparer.Ordinal)
            .Select(line => (line.Key, line.Value.OrderBy(slot => slot.order).SelectMany(slot => slot.ids)));

    async Task CreateBlocks(ShopOfferGroupModel group, SceneObject node, CancellationToken token)
    {
        // The header has to be made before the timer, which sits in the header's TimerRoot if
        // there is one and else in the group itself.
        if (group.Header is { } header) headerViews[group.GroupId] = await bankShopFactory.CreateHeader(header, node, token);
        if (group.TextBlock is { } text) await bankShopFactory.CreateTextBlock(text, node, token);
        if (group.Timer is not { } timer) return;
        var timerParent = headerViews.GetValueOrDefault(group.GroupId)?.TimerRoot ?? node;
        timerViews[group.GroupId] = await bankShopFactory.CreateTimer(timer, timerParent, token);
    }

    /// <summary>A player whose cards are complete is sold no chests, and needs no title above them.</summary>
    void HideEmptyGroups()
    {
        // Groups without lines are skipped: those of banners are shown and hidden by the banner
        // methods.
        foreach (var (node, lines) in groups.Values.Where(group => group.Lines.Count > 0))
            node.Active = lines.Values.Any(line => line.Children.Count > 0);
    }

    async Task<ShopItemView> CreateTile(ShopOfferModel offer, SceneObject line, CancellationToken token)
    {
        var tile = await bankShopFactory.CreateBaseOffer(offer, line, token);
        tile.onClick += OnOfferClick;
        offerViews.Add(offer.Id, tile);
        // Not awaited, or building the list would stop at the first offer with a life time until
        // that time was over.
        UpdateAtEndOfLife(offer, token).Forget();
        return tile;
    }

    /// <summary>The tile turns dull when its time is over, also when no server says so.</summary>
    Task UpdateAtEndOfLife(ShopOfferModel offer, CancellationToken token)
    {
        // With the clock at 40 and an end at 100 the wait is 60 seconds. A second call for the
        // same end returns at once; if the end moves to 160, a new wait of its own begins.
        double left = offer.LifeRealTimeEnd - clock.Real;
        bool isAwaited = awaitedEnds.GetValueOrDefault(offer.Id) == offer.LifeRealTimeEnd;
        if (!offer.HasLifeTime || left <= 0 || isAwaited) return Task.CompletedTask;
        awaitedEnds[offer.Id] = offer.LifeRealTimeEnd;
        return UpdateOffer(offer.Id, left, token);
    }
}
