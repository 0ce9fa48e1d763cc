/*
 * Presents one special offer to the shop, its widget and its popup, reading nearly everything from
 * the client part of the server's data. The base class receives the title and product but empty
 * prices and rewards, and Rewards is overridden with items built from the layout's reward slots.
 * Most other properties read through to the data object on each access, so a change to it shows at
 * once, whereas Rewards is fixed at construction. GetSubItems turns the same slots into separate
 * shop items.
 */
using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

/// <summary>An offer for real money that is there for a while, with a look of its own.</summary>
public sealed class ShopSpecialOfferModel(
    string id, string groupId, string? productName, string? productId, long endTime, ShopSpecialOfferClientData data)
    : ShopOfferModel(id, groupId, adActionId: null, data.layout.meta.title, description: "", icon: null, headerRibbonIcon: null,
        productName, productId, purchaseUid: 0, price: [], rewards: [])
{
    /// <summary>On the server's clock.</summary>
    public long EndTime { get; } = endTime;
    public override OfferTypeEnum OfferType => OfferTypeEnum.Special;

    /// <summary>
    /// Built once from the slots; slots changed afterwards do not alter it. The base constructor's
    /// empty array is not what callers see.
    /// </summary>
    public override ItemData[] Rewards { get; } =
        [.. data.layout.meta.rewardsSlots.Select(slot => new ItemData(slot.rewardType, slot.count) { item = slot.rewardItem })];

    public bool ShowWeight => data.showWeight;
    public bool IsShowFullScreen => data.isShowFullScreen;
    public int PopupCooldown => data.popupCooldown;
    /// <summary>In percent, unlike that of a price.</summary>
    public float Discount => data.discount;

    public string BankShopBlueprintId => data.layout.shopBlueprintName;
    public string WidgetBlueprintId => data.layout.widgetBlueprintId;
    public string PopupBlueprintId => data.layout.popupBlueprintId;

    public string? MascotSprite => Meta.characterSprite;
    public string? PatternSprite => Meta.patternSprite;
    public string? WidgetMascotSprite => Meta.widgetCharacterSprite;
    public string? WidgetPatternSprite => Meta.widgetPatternSprite;

    public Rgba FirstBackgroundColor => Meta.bgGradient1;
    public Rgba SecondBackgroundColor => Meta.bgGradient2;
    public Rgba FirstRoundedColor => Meta.roundedGradient1;
    public Rgba SecondRoundedColor => Meta.roundedGradient2;
    public Rgba PatternColor => Meta.patternColor;
    public Rgba WidgetBackgroundColor => Meta.widgetBgColor;
    public Rgba WidgetPatternColor => Meta.widgetPatternColor;
    public Rgba? RewardHighlightBackColor => Meta.rewardHighlightBackColor;
    public Rgba? RewardHighlightForwardColor => Meta.rewardHighlightForwardColor;

    SpecialOfferMetaData Meta => data.layout.meta;

    /// <summary>Each reward as an item without a price, for a tile of its own.</summary>
    public IEnumerable<(ShopItemModel Item, bool IsBig)> GetSubItems() =>
        Meta.rewardsSlots.Select(slot => (ToItem(slot), slot.isBigSlot));

    /// <summary>
    /// The item takes the reward's id as its own, so two slots with the same reward give items with
    /// equal ids.
    /// </summary>
    static ShopItemModel ToItem(SpecialOfferMetaData.RewardSlot slot) =>
        new(slot.rewardItem, name: slot.name, description: slot.description, icon: slot.icon, rewards: [slot.CovertToItemData()]);
}
