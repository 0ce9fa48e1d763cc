using Engine;
using Halden.Combat.Entities;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>A source of units, which the server sends. The client shows when the next one is due.</summary>
public sealed class SpawnModule : BaseModule, ISpawner
{
    [ZInject] readonly Clock clock = null!;

    readonly int amount = 3;
    int count;
    double nextSpawnTime;
    /// <summary>The seconds that are left until the next unit, while the module is frozen.</summary>
    float? frozen;
    bool isLoaded;

    [DataName("pawn_def")] public string PawnId { get; init; } = "";
    [DataName("amount")] public int Amount { get => amount; init => amount = Math.Max(1, value); }
    [DataName("start_delay")] public float StartDelay { get; init; } = 1;
    [DataName("delay")] public float Delay { get; init; } = 1;
    [DataName("has_spawn_interval")] public bool HasSpawnInterval { get; init; } = true;
    [DataName("interval")] public float Interval { get; init; } = 0.3f;

    /// <summary>Seconds from the unit with this number, counted from 1, to the next one.</summary>
    public float DelayAfter(int count) => HasSpawnInterval && count % Amount != 0 ? Interval : Delay;

    public override void Activate()
    {
        if (!isLoaded) nextSpawnTime = clock.Scaled;
    }

    /// <summary>Sets the time until the next unit in a resumed match.</summary>
    public void LoadPve(float leftTime)
    {
        nextSpawnTime = clock.Scaled + leftTime;
        isLoaded = true;
    }

    public void RegisterEntity(IEntity entity)
    {
        nextSpawnTime = clock.Scaled + DelayAfter(++count);
        (Parent as ITowerOrPawn)?.SetAnimationTrigger("Attack"); // A figure lets a unit out with its attack motion.
    }

    public void SetFreeze(bool freeze)
    {
        if (freeze == frozen.HasValue) return;
        if (frozen is { } left) nextSpawnTime = clock.Scaled + left;
        frozen = freeze ? Left : null;
    }

    public float GetCurrentDelay() => count > 0 || isLoaded ? DelayAfter(count) : StartDelay;

    public float GetProgress()
    {
        float delay = GetCurrentDelay();
        return Parent.IsActive && delay > 0 ? 1 - Math.Clamp(Left / delay, 0, 1) : 0;
    }

    float Left => frozen ?? (float)(nextSpawnTime - clock.Scaled);
}
