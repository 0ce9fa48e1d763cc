using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Data.Cards;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Buffs;

/// <summary>Decides who gets which buffs, when and how often. Lengths are in physics cells.</summary>
public sealed class Buffer : IData, ICloneable
{
    [ZInject] readonly BuffFactory buffFactory = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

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

    public bool IsMapBuff => TargetType == TargetTypeEnum.Tiles;

    public object Clone() => MemberwiseClone();

    /// <summary>Gives the buffs at once, then again after each cooldown while its life lasts. One that has found somebody rests first.</summary>
    /// <param name="owner">Around whom it chooses, and whose side is "Player".</param>
    public async Task Activate(IEntity source, IEntity owner, CancellationToken token)
    {
        if (clock.Scaled < lastActivationTime + Cooldown) return;
        if (Delay > 0) await Wait.Seconds(Delay, Timing.Scaled, token);
        double begin = clock.Scaled;
        Give(source, owner);
        for (int pulse = 1; Cooldown > 0 && pulse * Cooldown < LifeTime; pulse++)
        {
            await Wait.Seconds(begin + pulse * Cooldown - clock.Scaled, Timing.Scaled, token);
            Give(source, owner);
        }
    }

    /// <summary>Whoever may get the buffs now.</summary>
    public List<IEntity> GetTargets(IEntity source, IEntity owner)
    {
        var center = Map.PhysicsWorldToCell(owner.GetLastPosition());
        var active = entityService.GetEntities(onlyValids: true).Where(static entity => entity.IsActive);
        var around = Type switch
        {
            BufferTypeEnum.Target => [owner],
            BufferTypeEnum.RectArea => MathUtils.OverlapRect(active, center, new(Width, Height)),
            BufferTypeEnum.Area or BufferTypeEnum.FadingArea or BufferTypeEnum.TargetsInArea => MathUtils.Overlap(active, center, Radius),
            _ => throw new NotImplementedException($"Unknown type {Type}"),
        };
        var targets = around
            .Where(entity => IsOnSide(entity, owner) && IsOfKind(entity, owner))
            .Where(entity => entity.CanBeReached(TargetMoveType) && IsWorthy(entity, source))
            .ToList();
        return TargetsCount < 1 || TargetsCount >= targets.Count
            ? targets
            : [.. targets.OrderBy(entity => Vector2.DistanceSquared(entity.GetLastPosition(), source.GetLastPosition())).Take(TargetsCount)];
    }

    void Give(IEntity source, IEntity owner)
    {
        if (IsMapBuff)
        {
            foreach (string id in BuffIds)
            {
                var buff = buffFactory.CreateMapBuff(cardService.GetBuff(id), source, owner.GetLastPosition(), AvailablePlayers);
                eventDispatcher.Trigger(new OnBuff(buff));
            }
            return;
        }
        foreach (var target in GetTargets(source, owner))
        {
            lastActivationTime = clock.Scaled;
            foreach (string id in BuffIds)
                if (cardService.GetBuff(id) is var buff && buff.IsValidTarget(target))
                    eventDispatcher.Trigger(new OnBuff(buffFactory.Create(buff, target, source, source.Level, target.GetLastPosition())));
        }
    }

    bool IsOnSide(IEntity entity, IEntity owner) => entity.HasModuleComponent<IVictim>() && AvailablePlayers switch
    {
        AllyEnum.All => true,
        AllyEnum.Player => entity.PlayerId == owner.PlayerId,
        AllyEnum.Enemy => entity.PlayerId != owner.PlayerId,
        _ => throw new NotImplementedException($"Unknown ally type {AvailablePlayers}"),
    };

    bool IsOfKind(IEntity entity, IEntity owner)
    {
        var kinds = entity.IsType(EntityTypeEnum.Pawn) ? TargetTypeEnum.Pawn
            : entity.IsType(EntityTypeEnum.Nexus) ? TargetTypeEnum.Nexus
            : TargetTypeEnum.Tower;
        if (entity == owner) kinds |= TargetTypeEnum.Self;
        if (entity.IsType(EntityTypeEnum.Fort)) kinds |= TargetTypeEnum.Fort;
        return (TargetType & kinds) != 0;
    }

    bool IsWorthy(IEntity entity, IEntity source) =>
        TargetReqs == null || Array.TrueForAll(TargetReqs, requirement => requirement.IsCompleted(source.Level, entity.Level));
}
