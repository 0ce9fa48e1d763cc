using Halden.Data;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Shops.Offers;

/// <summary>Where the offers of the shop stand.</summary>
public sealed class ShopOffersLayoutData : IData, ICustomData
{
    [DataName("elements")] public Dictionary<int, Element> elements = [];
    /// <summary>By their ids, which also name the groups' currencies.</summary>
    [DataName("groups")] public Dictionary<string, Group> groups = [];

    public void Parse(DataParser parser, JToken token)
    {
        foreach (var (order, element) in elements) element.order = order;
    }

    public sealed class Group : IData
    {
        [DataName("spacing")] public int spacing;
        [DataName("padding")] public int padding;
        /// <summary>Holds the special offers.</summary>
        [DataName("is_special")] public bool isSpecial;

        /// <summary>The file has no keys for these two, so they stay empty.</summary>
        public string ident = "";
        public List<int> elements = [];
    }

    public sealed class Element : IData, ICustomData
    {
        public enum Type
        {
            [DataName("block_header")] BlockHeader,
            [DataName("offer_slot")] OfferSlot,
            [DataName("block_text")] BlockText,
            [DataName("timer")] Timer,
        }

        public int order;
        [DataName("type")] public Type type;
        [DataName("blueprint")] public string blueprint = "";
        [DataName("group")] public string group = "";
        /// <summary>The line of the group that an offer stands on.</summary>
        [DataName("line")] public string line = "";
        [DataName("is_special")] public bool isSpecial;

        /// <summary>What the type needs, in a record of its own.</summary>
        [DataName("meta", Ignore = true)] public IData meta = new EmptyData();

        public string GetBlueprintAddress(string defaultAddress) => string.IsNullOrWhiteSpace(blueprint) ? defaultAddress : blueprint;

        public void Parse(DataParser parser, JToken token)
        {
            var source = token["meta"] ?? new JObject();
            meta = type switch
            {
                Type.BlockHeader => parser.Parse<BlockHeaderTypeMeta>(source)!,
                Type.OfferSlot => parser.Parse<OfferSlotTypeMeta>(source)!,
                Type.BlockText => parser.Parse<BlockTextTypeMeta>(source)!,
                Type.Timer => parser.Parse<BlockTimerTypeMeta>(source)!,
                _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Unknown element type"),
            };
        }
    }
}
