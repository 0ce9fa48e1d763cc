using Quillfen.Stratum.Data;

namespace Halden.Data.Settings;

/// <summary>What holds for one kind of match. Times are seconds.</summary>
public sealed class MatchSettingsData : IData
{
    [DataName("match_duration")] public int matchDuration = -1;
    /// <summary>Survival matches have a length for each type of region.</summary>
    [DataName("match_durations")] public Dictionary<string, int>? matchDurations;
    [DataName("max_mana")] public int maxMana = 1;
    [DataName("start_delay")] public int startDelay = -1;
    [DataName("start_mana")] public int startMana = -1;
    [DataName("pve_mob_capacity")] public int mobCapacity = -1;
}
