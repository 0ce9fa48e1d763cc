using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Cards.Rewards;

/// <summary>For an advert this chest gives more, once for each key.</summary>
[CommandData("xclient.chest_ad_available")]
public sealed class OnChestAdAvailableCommand : IData
{
    [DataName("key")] public long key;
    [DataName("chest_id")] public string chestId = "";
}

/// <summary>Asks for the advert of a key.</summary>
[CommandData(BackEnum.Game, "xserver.chest_show_ad")]
public sealed class ShowChestAdCommand : IData
{
    [DataName("key")] public long key;
}

/// <summary>Asks for what a survival match has brought.</summary>
[CommandData(BackEnum.Game, "xserver.claim_pve_reward")]
public sealed class GetPveRewardsCommand : IData
{
    [DataName("match_key")] public string matchKey = "";
}
