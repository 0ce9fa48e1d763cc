/*
 * Defines the messages that open regions, skip waiting, set progress or reset the survival mode
 * for a developer. Only the progress command carries a value; the others act by their name alone.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Developer.Commands;

[CommandData(BackEnum.Game, "xserver.dev_open_all_regions")]
public sealed class DebugPvEOpenAllRegions : IData;

[CommandData(BackEnum.Game, "xserver.dev_pve_skip_time")]
public sealed class DebugPvESkipOpenRegionTime : IData;

[CommandData(BackEnum.Game, "xserver.dev_pve_set_progress")]
public sealed class DebugPvESetProgressCommand(int regionIndex) : IData
{
    /// <summary>How many regions count as held.</summary>
    [DataName("region_index")] public int regionIndex = regionIndex;

    /// <summary>
    /// Starts at 0, which means no region held.
    /// </summary>
    public DebugPvESetProgressCommand() : this(0) { }
}

[CommandData(BackEnum.Game, "xserver.pve_reset")]
public sealed class DebugPvEResetCommand : IData;
