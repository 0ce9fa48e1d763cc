using System.Numerics;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Places an object at each target for a moment.</summary>
public sealed class BlueprintPart : Part
{
    [DataName("blueprint")] public string BlueprintId { get; init; } = "";
    [DataName("use_source_position")] public bool UseSourcePosition { get; init; }
    [DataName("lifetime")] public float Lifetime { get; init; } = 1;
    [DataName("height")] public float Height { get; init; } = 0.1f;
    [DataName("rotate")] public bool Rotate { get; init; }
    [DataName("scale")] public Vector3 Scale { get; init; } = Vector3.One;
    /// <summary>Shown once for all parts of the list with this key.</summary>
    [DataName("lock_key")] public string? LockKey { get; init; }
    [DataName("delay")] public float Delay { get; init; }
}
