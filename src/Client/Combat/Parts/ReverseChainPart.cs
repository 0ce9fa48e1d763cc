using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Goes on to the towers that each target feeds.</summary>
public sealed class ReverseChainPart : Part
{
    [DataName("height")] public float Height { get; init; }
}
