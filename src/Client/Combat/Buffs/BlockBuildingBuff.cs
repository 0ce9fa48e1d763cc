using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Forbids building around a cell.</summary>
public sealed class BlockBuildingBuff : BuffDef
{
    [DataName("duration")] public LevelData Duration { get; init; } = 1;
    /// <summary>Half sizes in build cells: 1 is three cells wide.</summary>
    [DataName("size/x")] public int Width { get; init; }
    [DataName("size/y")] public int Height { get; init; }
}
