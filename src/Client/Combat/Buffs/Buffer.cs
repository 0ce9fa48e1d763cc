using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Data.Cards;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Decides who gets which buffs, when and how often. Lengths are in physics cells.</summary>
public sealed class Buffer : IData, ICloneable
{
    [ZInject] readonly BuffController buffController = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly MathUtils mathUtils = null!;

    double lastActivationTime = double.NegativeInfinity;

    [DataName("available_players")] public AllyEnum AvailablePlayers { get; init; } = AllyEnum.All;
    [DataName("available_targets")] public TargetTypeEnum TargetType { get; init; } = TargetTypeEnum.All;
    [DataName("available_targets_move_type")] public MoveTypeEnum TargetMoveType { get; init; } = MoveTypeEnum.All;
    [DataName("buff_type")] public BufferTypeEnum Type { get; init; } = BufferTypeEnum.Area;
    [DataName("buff_defs")] public string[] BuffIds { get; init; } = [];
    [DataName("delay")] public float Delay { get; init; }
    /// <summary>Seconds during which pulses repeat.</summary>
    [DataName("life_time")] public float LifeTime { get; init; }
    /// <summary>Seconds between pulses, and before the buffer may be used again.</summary>
    [DataName("cooldown")] public float Cooldown { get; init; } = 10;
    [DataName("radius")] public float Radius { get; init; } = 2;
    [DataName("size/x")] public float Width { get; init; }
    [DataName("size/y")] public float Height { get; init; }
    /// <summary>Most targets of a pulse, the nearest first; below 1 means all.</summary>
    [DataName("targets_count")] public int TargetsCount { get; init; }
    [DataName("target_reqs")] public BufferReqsData[]? TargetReqs { get; init; }

    /// <summary>Of its last source.</summary>
    public int Level { get; private set; }
    public AllyEnum Faction => AvailablePlayers;
    public bool IsMapBuff => TargetType == TargetTypeEnum.Tiles;

    public object Clone() => MemberwiseClone();

    /// <summary>
    /// Hands out the buffs at once, then after each cooldown while its life lasts. A buffer that has found a target can
    /// be activated again only after its cooldown.
    /// </summary>
    /// <param name="freezeTime">Seconds that are added to that cooldown.</param>
    /// <param name="target">Around whom it chooses, and whose side is "Player".</param>
    public Task Activate(float freezeTime, IEntity source, IEntity target, Action<BuffResult> give, CancellationToken token)
    {
        Level = source.Level;
        if (clock.Scaled < lastActivationTime + freezeTime + Cooldown) return Task.CompletedTask;
        return Pulse(() => Give(source, target, give), token);
    }

    public Task ActivateAtMap(IEntity source, Action<MapBuffResult> give, CancellationToken token) => Pulse(() =>
    {
        foreach (string id in BuffIds) give(new(cardService.GetBuff(id), source));
    }, token);

    /// <summary>Whoever may get the buffs now.</summary>
    public List<IEntity> GetTargets(IEntity source, IEntity owner)
    {
        var center = Map.PhysicsWorldToCell(owner.GetLastPosition());
        var around = Type switch
        {
            BufferTypeEnum.Target => [owner],
            BufferTypeEnum.RectArea => mathUtils.OverlapRect(center, new(Width, Height), null, IsActive),
            BufferTypeEnum.Area or BufferTypeEnum.FadingArea or BufferTypeEnum.TargetsInArea =>
                mathUtils.Overlap(center, Radius, null, IsActive),
            _ => throw new NotImplementedException($"Unknown type {Type}"),
        };
        var targets = around
            .Where(entity => IsOnSide(entity, owner) && IsOfKind(entity, owner))
            .Where(entity => entity.CanBeReached(TargetMoveType) && IsWorthy(entity))
            .ToList();
        return TargetsCount < 1 || TargetsCount >= targets.Count
            ? targets
            : [.. targets.OrderBy(entity => Vector2.DistanceSquared(entity.GetLastPosition(), source.GetLastPosition())).Take(TargetsCount)];
    }

    async Task Pulse(Action give, CancellationToken token)
    {
        if (Delay > 0) await Wait.Seconds(Delay, Timing.Scaled, token);
        double begin = clock.Scaled;
        give();
        for (int pulse = 1; Cooldown > 0 && pulse * Cooldown < LifeTime; pulse++)
        {
            await Wait.Seconds(begin + pulse * Cooldown - clock.Scaled, Timing.Scaled, token);
            give();
        }
    }

    void Give(IEntity source, IEntity owner, Action<BuffResult> give)
    {
        if (IsMapBuff)
        {
            foreach (string id in BuffIds) give(new(cardService.GetBuff(id), null, source));
            return;
        }
        foreach (var target in GetTargets(source, owner))
        {
            lastActivationTime = clock.Scaled;
            foreach (var buff in BuffIds.Select(cardService.GetBuff))
                if (buff.IsValidTarget(target)) give(new(buff, target, source));
        }
    }

    static bool IsActive(IEntity entity) => entity.IsActive;

    bool IsOnSide(IEntity entity, IEntity owner) => entity.HasModuleComponent<IVictim>() && AvailablePlayers switch
    {
        AllyEnum.All => true,
        AllyEnum.Player => entity.PlayerId == owner.PlayerId,
        AllyEnum.Enemy => entity.PlayerId != owner.PlayerId,
        _ => throw new NotImplementedException($"Unknown ally type {AvailablePlayers}"),
    };

    /// <summary>An entity can be of several kinds, such as a tower that is the owner itself. One that is asked for is enough.</summary>
    bool IsOfKind(IEntity entity, IEntity owner)
    {
        var kinds = TargetTypeEnum.None;
        if (entity.IsType(EntityTypeEnum.Pawn)) kinds |= TargetTypeEnum.Pawn;
        if (entity.IsType(EntityTypeEnum.Nexus)) kinds |= TargetTypeEnum.Nexus;
        else if (entity.IsType(EntityTypeEnum.Tower)) kinds |= TargetTypeEnum.Tower;
        if (entity == owner) kinds |= TargetTypeEnum.Self;
        if (entity.IsType(EntityTypeEnum.Fort)) kinds |= TargetTypeEnum.Fort;
        return (TargetType & kinds) != 0;
    }

    bool IsWorthy(IEntity entity) => TargetReqs == null || buffController.IsRequirementCompleted(this, entity, TargetReqs);

    /// <param name="BuffDef">The definition, of which the caller makes the buff.</param>
    public readonly record struct BuffResult(BuffDef BuffDef, IEntity? Target, IEntity Source);

    public readonly record struct MapBuffResult(BuffDef Buff, IEntity Source);
}
