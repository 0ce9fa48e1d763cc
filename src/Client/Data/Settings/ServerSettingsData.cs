using Quillfen.Stratum.Data;

namespace Halden.Data.Settings;

public sealed class ServerSettingsData : IData
{
    [DataName("match_mode_settings")] public Dictionary<MatchModeSettingsEnum, MatchSettingsData> matchSettings = [];
    /// <summary>Of energy packages, in physics cells a minute.</summary>
    [DataName("speed_of_energy")] public int speedOfEnergy { get; set => field = value > 0 ? value : 360; } = 360;
    /// <summary>The latency in milliseconds from which on the connection counts as bad.</summary>
    [DataName("bad_ping")] public int badPing = 250;
    [DataName("reconnect_attempt")] public int reconnectAttempt = 10;
    /// <summary>Seconds between two attempts.</summary>
    [DataName("reconnect_hold_timeout")] public int reconnectHoldTimeout = 1;
}
