using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Goes on to the tower that feeds each target.</summary>
public sealed class ChainPart : Part
{
    [DataName("height")] public float Height { get; init; }
}
