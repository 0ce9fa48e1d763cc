using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>The kinds of match that have settings of their own.</summary>
public enum MatchModeSettingsEnum
{
    [DataName("pve_default")] PvE = 1,
    [DataName("pvp_default")] PvP,
    [DataName("training_default")] Training,
    [DataName("mission_default")] Mission,
    [DataName("practice_default")] Practice,
}
