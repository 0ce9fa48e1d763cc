using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Decides who gets which buffs, when and how often. Lengths are in physics cells.</summary>
public sealed class Buffer : IData
{
    [DataName("available_players")] public AllyEnum AvailablePlayers { get; init; } = AllyEnum.All;
    [DataName("available_targets")] public TargetTypeEnum TargetType { get; init; } = TargetTypeEnum.All;
    [DataName("available_targets_move_type")] public MoveTypeEnum TargetMoveType { get; init; } = MoveTypeEnum.All;
    [DataName("buff_type")] public BufferTypeEnum Type { get; init; } = BufferTypeEnum.Area;
    [DataName("buff_defs")] public string[] BuffIds { get; init; } = [];
    [DataName("delay")] public float Delay { get; init; }
    /// <summary>Seconds during which pulses repeat.</summary>
    [DataName("life_time")] public float LifeTime { get; init; }
    /// <summary>Seconds between pulses, and before the buffer may be used again.</summary>
    [DataName("cooldown")] public float Cooldown { get; init; } = 10;
    [DataName("radius")] public float Radius { get; init; } = 2;
    [DataName("size/x")] public float Width { get; init; }
    [DataName("size/y")] public float Height { get; init; }
    /// <summary>Most targets of a pulse, the nearest first; below 1 means all.</summary>
    [DataName("targets_count")] public int TargetsCount { get; init; }
    [DataName("target_reqs")] public BufferReqsData[]? TargetReqs { get; init; }

    public bool IsMapBuff => TargetType == TargetTypeEnum.Tiles;
}
