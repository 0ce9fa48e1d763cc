/*
 * Holds plain data, bound by key names, for the parts of a shop section: header, offer slot, text
 * and timer. The types do not refer to one another and carry no logic; strings and lists start
 * empty rather than null, and numbers at zero.
 */
using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

public sealed class BlockHeaderTypeMeta : IData
{
    [DataName("title_locale_key")] public string titleLocaleKey = "";
    [DataName("font_color")] public string fontColor = "";
    [DataName("font_size")] public int fontSize;
    [DataName("tooltip_text_key")] public string tooltipTextKey = "";
    [DataName("y_spacing")] public float ySpacing;
    [DataName("ribbon_sprite")] public string ribbonSprite = "";
}

public sealed class OfferSlotTypeMeta : IData
{
    /// <summary>
    /// Ids only, not the offers themselves; an empty list is a slot without offers.
    /// </summary>
    [DataName("offer_idents")] public List<string> offerIdents = [];
}

public sealed class BlockTextTypeMeta : IData
{
    [DataName("text_key")] public string textKey = "";
    [DataName("font_size")] public int fontSize;
    [DataName("font_color")] public string fontColor = "";
    [DataName("y_spacing")] public float ySpacing;
}

public sealed class BlockTimerTypeMeta : IData
{
    [DataName("desc_key")] public string descKey = "";
    [DataName("desc_font_color")] public string descColor = "";
}
