using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

public abstract class MoveModule : BaseModule
{
    /// <summary>In physics cells a minute.</summary>
    [DataName("speed")] public float BaseSpeed { get; init; }
    [DataName("move_type")] public MoveTypeEnum MoveType { get; init; }
    /// <summary>How long an attacker stands still after its target died.</summary>
    [DataName("reset_target_stop_time")] public float ResetTargetStopTime { get; init; } = 0.8f;
}
