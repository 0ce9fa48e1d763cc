using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>A source of units, which the server sends.</summary>
public sealed class SpawnModule : BaseModule, ISpawner
{
    readonly int amount = 3;

    [DataName("pawn_def")] public string PawnId { get; init; } = "";
    [DataName("amount")] public int Amount { get => amount; init => amount = Math.Max(1, value); }
    [DataName("start_delay")] public float StartDelay { get; init; } = 1;
    [DataName("delay")] public float Delay { get; init; } = 1;
    [DataName("has_spawn_interval")] public bool HasSpawnInterval { get; init; } = true;
    [DataName("interval")] public float Interval { get; init; } = 0.3f;

    /// <summary>Seconds from the unit with this number, counted from 1, to the next one.</summary>
    public float DelayAfter(int count) => HasSpawnInterval && count % Amount != 0 ? Interval : Delay;
}
