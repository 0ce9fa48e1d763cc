using Quillfen.Stratum.Data;

namespace Halden.Scenarios;

/// <summary>A match with a script.</summary>
public sealed class MissionData : IData
{
    [DataName("id")] public string id = "";
    [DataName("allow_not_full_deck")] public bool isAllowNotFullDeck;
    /// <summary>The survival region of its map; empty for other maps.</summary>
    [DataName("region")] public string regionId = "";
    [DataName("map_id")] public string mapId = "";
    [DataName("number")] public int number;
    /// <summary>The key of a text, or the name itself.</summary>
    [DataName("client/bot_name")] public string botName = "";
    [DataName("client/bot_rating")] public int botRating = -1;
}
