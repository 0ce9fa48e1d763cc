using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>A condition that something opens with.</summary>
public sealed class RequirementData : IData
{
    public enum RequirementTypeEnum
    {
        Unknown,
        [DataName("rating")] Rating,
        [DataName("max_rating")] MaxRating,
        [DataName("pvp_shop_exp")] PvpShopExp,
        [DataName("playerexp")] PlayerExp,
        [DataName("active_event")] ActiveEvent,
        [DataName("show_main_window")] ShowMainWindow,
        [DataName("has_ui_element")] HasUIElement,
        [DataName("has_region_completed")] IsRegionCompleted,
        [DataName("trophyroad_claimed")] TrophyRoadClaimed,
        [DataName("card_in_deck")] CardInDeck,
        [DataName("meta_unlock")] MetaUnlock,
        [DataName("has_match_in_progress")] HasMatchInProgress,
        [DataName("card_level")] CardLevel,
        [DataName("is_flag")] IsFlag,
    }

    /// <summary>A comparison such as ">=", or a word such as "not": as the type needs it.</summary>
    [DataName("action")] public string? action;
    [DataName("count")] public int count;
    /// <summary>What is tested: a card, a region, a page, a flag.</summary>
    [DataName("item")] public string? item;
    [DataName("type")] public RequirementTypeEnum type;
    /// <summary>Where the flag of <see cref="RequirementTypeEnum.IsFlag"/> stands, and what it must be.</summary>
    [DataName("section")] public string? section;
    [DataName("value")] public bool value;

    public RequirementData() { }

    public RequirementData(string? action, string? item, int count, RequirementTypeEnum type)
    {
        this.action = action;
        this.item = item;
        this.count = count;
        this.type = type;
    }
}
