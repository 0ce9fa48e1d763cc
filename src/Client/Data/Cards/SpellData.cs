/*
 * Receives one spell record from the data files, which SpellModel then presents as a card. Parse
 * builds the parts by type, as they are left out of the attribute mapping.
 */
using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Halden.Common;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Data.Cards;

/// <summary>A spell as the data files write it.</summary>
public sealed class SpellData : IData, ICustomData
{
    [DataName("id")] public CardId id;
    [DataName("icon")] public string icon = "";
    [DataName("video")] public string? videoPath;
    [DataName("rarity")] public CardRarityEnum rarity;
    [DataName("block_types")] public MoveTypeEnum blockTypes;
    [DataName("required_mana")] public int requiredMana;
    /// <summary>
    /// Circle is the zero value, so it holds unless the data sets another shape.
    /// </summary>
    [DataName("preview_type")] public CardPreviewType cardPreviewType;
    /// <summary>In physics cells.</summary>
    [DataName("spell_radius")] public float previewRadius;
    /// <summary>
    /// Width and height are separate keys here; SpellModel joins them into one vector as X and Y.
    /// </summary>
    [DataName("spell_preview_size/x")] public float previewWidth;
    [DataName("spell_preview_size/y")] public float previewHeight;
    [DataName("properties")] public EntityPropertyBlock propertyBlock = new();
    [DataName("parts", Ignore = true)] public List<Part> parts = [];
    [DataName("card_tag")] public CardTag tag;
    [DataName("reqs")] public RequirementData[] reqs = [];

    public void Parse(DataParser parser, JToken token) => parts = parser.ParseListWithType<Part>(token, "parts");
}
