using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Shops.SlotMachine;

/// <summary>Asks how much lies in the jackpot, which all players share.</summary>
[CommandData(BackEnum.Jackpot, "xserver.jackpot_value")]
public sealed class JackpotValueCommand : IData;

[CommandData("xclient.jackpot_value")]
public sealed class OnJackpotValueCommand : IData
{
    [DataName("value")] public long value;
    /// <summary>Nobody before the first win.</summary>
    [DataName("last_winner_id")] public PlayerId lastWinner;
    [DataName("last_winner_val")] public long lastWinnerValue;
}

[CommandData(BackEnum.Game, "xclient.jackpot_winner")]
public sealed class OnJackpotWinnerCommand : IData
{
    [DataName("user_id")] public PlayerId winner;
    [DataName("value")] public long jackpotValue;
}
