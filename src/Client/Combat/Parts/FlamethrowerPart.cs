using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>A flame towards the first target.</summary>
public sealed class FlamethrowerPart : Part
{
    [DataName("blueprint")] public string? BlueprintId { get; init; }
    [DataName("radius")] public float Radius { get; init; } = 1;
    [DataName("angle")] public float Angle { get; init; } = 60;
}
