using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Units that the server sends.</summary>
public sealed class SpawnPart : Part
{
    [DataName("pawns")] public string[] Mobs { get; init; } = [];
    /// <summary>Seconds between them.</summary>
    [DataName("step")] public float Step { get; init; }
}
