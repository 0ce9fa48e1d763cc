using Quillfen.Stratum.Data;
using Buffer = Halden.Combat.Buffs.Buffer;

namespace Halden.Combat.Parts;

/// <summary>Gives buffs to the entities around each target, or to the map.</summary>
public sealed class BuffPart : Part
{
    [DataName("buffer")] public Buffer Buffer { get; init; } = new();
}
