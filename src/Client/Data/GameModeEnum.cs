/*
 * Names the modes of a game; in data Default is written as "pvp".
 */
using Quillfen.Stratum.Data;

namespace Halden.Data;

public enum GameModeEnum : byte
{
    Unknown,
    [DataName("pvp")] Default,
    DebugRoom,
    Training,
    [DataName("pve")] PvE,
    [DataName("practice")] Practice,
    [DataName("guild")] Guild,
}
