using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Shops.SlotMachine;

[CommandData(BackEnum.Game, "xserver.slots_do_spin")]
public sealed class SlotsSpinCommand : IData;

/// <summary>A spin that wins the jackpot; only a server in developer mode grants it.</summary>
[CommandData(BackEnum.Game, "xserver.slots_do_spin__jackpot")]
public sealed class SlotsDebugJackpotCommand : IData;

/// <summary>Answers a spin, after its rewards.</summary>
[CommandData(BackEnum.Game, "xclient.slot")]
public sealed class OnSlotSpinCommand : IData
{
    /// <summary>Empty for a loss.</summary>
    [DataName("pattern_name")] public string patternId = "";
}

/// <summary>Asks for a film: for the toy machine, or to shorten the wait for a survival region.</summary>
[CommandData(BackEnum.Game, "xserver.slots_show_ad")]
public sealed class ShowSlotsAdCommand : IData;

[CommandData(BackEnum.Game, "xclient.slots_ad_available")]
public sealed class OnSlotsAdAvailableCommand : IData
{
    [DataName("is_available")] public bool isAvailable;
}
