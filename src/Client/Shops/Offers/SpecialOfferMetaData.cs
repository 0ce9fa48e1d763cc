/*
 * Carries the look of a special offer as parsed data: title, reward slots, sprite names and
 * colours. Clone gives a copy whose slots can be changed without touching the source, and
 * RewardSlot turns itself into an ItemData for the shop's tiles.
 */
using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

/// <summary>The title, rewards, pictures and colours of a special offer.</summary>
public sealed class SpecialOfferMetaData : IData
{
    [DataName("title")] public string? title;
    [DataName("rewards_slots")] public List<RewardSlot> rewardsSlots = [];
    [DataName("character")] public string? characterSprite;
    [DataName("pattern")] public string? patternSprite;
    [DataName("widget_character")] public string? widgetCharacterSprite;
    [DataName("widget_pattern")] public string? widgetPatternSprite;
    /// <summary>
    /// The colours with an initial value keep it until something assigns another, so readers need
    /// no null check for them.
    /// </summary>
    [DataName("widget_pattern_color")] public Rgba widgetPatternColor = new(.69f, .61f, 1);
    [DataName("widget_background_color")] public Rgba widgetBgColor = new(0, .65f, 1);
    [DataName("background_gradient_1")] public Rgba bgGradient1 = new(.42f, .75f, .91f);
    [DataName("background_gradient_2")] public Rgba bgGradient2 = new(.22f, .57f, .9f);
    [DataName("rounded_gradient_1")] public Rgba roundedGradient1 = new(.19f, .58f, .96f);
    [DataName("rounded_gradient_2")] public Rgba roundedGradient2 = new(.11f, .34f, .57f);
    [DataName("pattern_color")] public Rgba patternColor = new(.35f, .79f, 1);
    /// <summary>
    /// Unlike the colours above, the two highlight colours may be null, and whoever reads them must
    /// handle that.
    /// </summary>
    [DataName("glow_back")] public Rgba? rewardHighlightBackColor;
    [DataName("glow_forward")] public Rgba? rewardHighlightForwardColor;

    public SpecialOfferMetaData Clone()
    {
        // MemberwiseClone copies the reference to the list, so both objects would share their
        // slots without the next line. The other fields are strings and values, for which the
        // shallow copy is enough.
        var copy = (SpecialOfferMetaData)MemberwiseClone();
        copy.rewardsSlots = [.. rewardsSlots.Select(slot => slot.Clone())];
        return copy;
    }

    /// <summary>One reward that the offer shows.</summary>
    public sealed class RewardSlot : IData
    {
        [DataName("icon")] public string? icon;
        [DataName("name")] public string? name;
        [DataName("description")] public string? description;
        [DataName("count")] public int count;
        [DataName("big_slot")] public bool isBigSlot;
        [DataName("type")] public RewardTypeEnum rewardType;
        [DataName("item")] public string rewardItem = "";

        public RewardSlot Clone() => (RewardSlot)MemberwiseClone();

        public ItemData CovertToItemData()
        {
            // Finds the currency whose data name equals the reward's id. For a reward that is no
            // currency, such as a card, nothing matches and FirstOrDefault gives the enum's zero
            // value, so rely on type and item there and not on the currency.
            var currency = Enum.GetValues<CurrencyTypeEnum>().FirstOrDefault(known => known.ToDataName() == rewardItem);
            return new(currency, count) { type = rewardType, item = rewardItem };
        }
    }
}
