using Halden.Data;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Cards.Rewards;

/// <summary>The player was given something.</summary>
[CommandData("xclient.apply_rewards")]
public sealed class OnApplyRewardCommand : IData
{
    [DataName("data")] public ItemData[] items = [];
    /// <summary>Nothing of it is shown.</summary>
    [DataName("silent")] public bool isSilent;
}
