/*
 * Defines the messages that alter or query a match for a developer, each bound by its attribute to
 * a backend and a command name. Commands without members are complete by their name alone.
 */
using Halden.Combat.Maps;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Developer.Commands;

[CommandData(BackEnum.Lobby, "xserver.dev_set_mana")]
public sealed class DebugSetManaCommand(int mana) : IData
{
    [DataName("mana")] public int mana = mana;

    /// <summary>
    /// A primary constructor suppresses the implicit parameterless one, so this allows creation
    /// without a value.
    /// </summary>
    public DebugSetManaCommand() : this(0) { }
}

[CommandData(BackEnum.Lobby, "xserver.dev_set_remain_time")]
public sealed class DebugSetRemainMatchTimeCommand(int remain) : IData
{
    /// <summary>Seconds.</summary>
    [DataName("remain_time")] public int remain = remain;

    public DebugSetRemainMatchTimeCommand() : this(0) { }
}

[CommandData(BackEnum.Lobby, "xserver.pve_god_mod")]
public sealed class DebugPvEGodModeCommand : IData;

[CommandData(BackEnum.Game, "xserver.dev_reset_pvp_match")]
public sealed class DebugForceFinishPvpMatch : IData;

[CommandData(BackEnum.Lobby, "xserver.get_unfogged_tiles")]
public sealed class DebugGetFogCommand : IData;

[CommandData(BackEnum.Lobby, "xclient.unfogged_tiles")]
public sealed class OnDebugGetFogCommand : IData
{
    /// <summary>Indexes of map cells.</summary>
    [DataName("tiles")] public int[]? tiles;

    /// <summary>
    /// Null tiles give an empty array; otherwise each index becomes one cell, in the same order.
    /// </summary>
    public MapCell[] GetTiles() => [.. (tiles ?? []).Select(Map.GetPosition)];
}
