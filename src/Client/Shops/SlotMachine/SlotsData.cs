using Halden.Data;
using Quillfen.Stratum.Data;

namespace Halden.Shops.SlotMachine;

public sealed class SlotsData : IData
{
    /// <summary>The numbers on the small reel of the match results.</summary>
    [DataName("client/mini_reel_token")] public int pvpFakeValue;
    [DataName("client/mini_reel_soft")] public int pvpSoftFakeValue;
    /// <summary>The pictures of the symbols.</summary>
    [DataName("client/blueprints")] public Dictionary<string, string> blueprints = [];
    [DataName("line_patterns")] public Dictionary<string, LinePatternData> linePatterns = [];
    [DataName("jackpot_patterns")] public Dictionary<string, LinePatternData> jackpotPatterns = [];
    [DataName("reqs")] public RequirementData[] reqs = [];
    [DataName("spin_price")] public ItemData[] spinPrice = [];
    [DataName("token_shop")] public ExchangeItemData[] exchangerItems = [];

    public sealed class LinePatternData : IData
    {
        /// <summary>A symbol for each reel, from the left.</summary>
        [DataName("line")] public string[] line = [];
        /// <summary>These two only describe the prize; the server grants it.</summary>
        [DataName("reward_amount")] public string[] amount = [];
        [DataName("reward_type")] public string rewardType = "";
    }

    public sealed class ExchangeItemData : IData
    {
        [DataName("exchange_id")] public string exchangeId = "";
        [DataName("name")] public string name = "";
        [DataName("icon")] public string icon = "";
    }
}
