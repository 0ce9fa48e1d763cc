using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

public sealed class DelayPart : Part
{
    /// <summary>The wait stands still while the attacker is frozen.</summary>
    [DataName("is_freezable")] public bool IsFreezable { get; init; }
    [DataName("time")] public float Time { get; init; } = 1;
}
