/*
 * Carries the ids of claimed steps, an empty array by default.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Progression.TrophyRoad;

[CommandData("xclient.sync.trophy")]
public sealed class OnSyncTrophyRoadCommand : IData
{
    [DataName("claimed")] public string[] claimedStepIds = [];
}
