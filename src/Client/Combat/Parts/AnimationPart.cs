using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

public sealed class AnimationPart : Part
{
    /// <summary>Waits until the attacker is no longer frozen.</summary>
    [DataName("is_freezable")] public bool IsFreezable { get; init; }
    [DataName("trigger")] public string Trigger { get; init; } = "idle";
    [DataName("reset_triggers")] public string[] ResetTriggers { get; init; } = [];
}
