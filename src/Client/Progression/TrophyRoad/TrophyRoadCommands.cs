/*
 * Holds the trophy road's messages: the claimed steps that TrophyRoadService receives and the
 * claim it sends.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Progression.TrophyRoad;

[CommandData("xclient.sync.trophy")]
public sealed class OnSyncTrophyRoadCommand : IData
{
    /// <summary>
    /// The full list; it replaces the former one.
    /// </summary>
    [DataName("claimed")] public string[] claimedStepIds = [];
}

[CommandData(BackEnum.Game, "xserver.trophy_claim_reward")]
public sealed class TrophyRoadClaimReward : IData
{
    [DataName("step")] public string stepId = "";
}
