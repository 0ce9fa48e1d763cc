using Halden.Combat.Modules;
using Halden.Data;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>Chooses the targets of towers and pawns, and starts their attacks.</summary>
sealed class Attacks(Battle battle)
{
    /// <summary>Strikes when it is time.</summary>
    /// <returns>Whether a target is in reach, so that a pawn stands.</returns>
    public bool Fight(BattleEntity entity)
    {
        var attack = entity.Stats.Attack!;
        if (entity.ShownTarget is { IsAlive: false }) DropDeadTarget(entity, attack);
        if (battle.IsDue(entity.NextTargetSearch)) UpdateTarget(entity, attack);
        if (entity.Target is not { } target || !IsInReach(entity, target, attack)) return false;
        if (battle.IsDue(entity.NextAttack)) StartAttack(entity, target, attack);
        return true;
    }

    /// <summary>A pawn may hurry while its target is in sight but not in reach. The client does so by itself, by the same rule.</summary>
    public void Charge(BattlePawn pawn)
    {
        if (pawn.Stats.Aggression is not { SpeedMultiplier: > 0 } charge) return;
        var attack = pawn.Stats.Attack!;
        bool inSight = pawn.ShownTarget is { } target
            && pawn.Reaches(target, attack.AggressionRadius)
            && !(pawn.IsCharging && pawn.Reaches(target, attack.AttackRadius));
        if (inSight == pawn.IsCharging || inSight && !battle.IsDue(pawn.NextCharge)) return;
        pawn.IsCharging = inSight;
        pawn.SpeedFactor = inSight ? charge.SpeedMultiplier : 1;
        if (!inSight) pawn.NextCharge = battle.Now + charge.Cooldown;
    }

    /// <summary>
    /// A pawn whose target died stands for a while. It chooses the next one only when the clients have heard of the
    /// death: else they let it walk on.
    /// </summary>
    void DropDeadTarget(BattleEntity entity, AttackModule attack)
    {
        entity.ShownTarget = null;
        entity.Target = null;
        if (entity is not BattlePawn pawn) return;
        pawn.StandsUntil = battle.Now + attack.ResetTargetStopTime;
        pawn.NextTargetSearch = Math.Max(pawn.NextTargetSearch, battle.Now + BattleRules.Step);
    }

    /// <summary>A target in reach is kept until it dies; only an attacker that prefers pawns gives up a tower for one.</summary>
    void UpdateTarget(BattleEntity entity, AttackModule attack)
    {
        entity.NextTargetSearch = battle.Now + BattleRules.TargetSearchInterval;
        bool keeps = entity.Target != null && IsInReach(entity, entity.Target, attack);
        if (keeps && (attack.PriorityType != TargetTypeEnum.Pawn || entity.Target is BattlePawn)) return;
        var found = Choose(entity, attack, attack.AttackRadius);
        if (keeps && found is not BattlePawn) return;
        if (found == null && entity is BattlePawn pawn && battle.IsDue(pawn.LooksAheadFrom))
            found = pawn.DetourGoal ?? Choose(pawn, attack, attack.AggressionRadius);
        if (found == entity.Target) return;
        entity.Target = found;
        if (found == null) return;
        entity.ShownTarget = found;
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Target, new OnEntityChangeTargetCommand { entityId = entity.EntityId, targetId = found.EntityId }));
    }

    BattleEntity? Choose(BattleEntity entity, AttackModule attack, float reach)
    {
        BattleEntity? best = null;
        (bool, int, int, uint) bestRank = default;
        foreach (var other in entity.Owner!.Other.Entities)
        {
            if (!other.CanBeHit || !MayHit(attack, other) || !entity.Reaches(other, reach)) continue;
            int distance = entity.DistanceSquared(other);
            if (distance < attack.BlindRadius * attack.BlindRadius) continue;
            bool isPreferred = attack.PriorityType != TargetTypeEnum.None && other.TargetType.HasFlag(attack.PriorityType);
            var rank = (!isPreferred, -other.Stats.Priority, distance, other.EntityId.Value);
            if (best == null || rank.CompareTo(bestRank) < 0)
            {
                best = other;
                bestRank = rank;
            }
        }
        return best;
    }

    /// <summary>A fort counts as a nexus too, or pawns that attack nothing else would have no use in a siege.</summary>
    public static bool MayHit(AttackModule attack, BattleEntity other)
    {
        var type = other.Stats.Tag == CardTag.Fort ? TargetTypeEnum.Tower | TargetTypeEnum.Nexus : other.TargetType;
        return (attack.AvailableTargets & type) != 0
            && (other is BattleTower || (attack.AvailableTargetsMoveType & other.Stats.MoveType) != 0);
    }

    static bool IsInReach(BattleEntity entity, BattleEntity target, AttackModule attack) =>
        entity.Reaches(target, attack.AttackRadius) && entity.DistanceSquared(target) >= attack.BlindRadius * attack.BlindRadius;

    void StartAttack(BattleEntity entity, BattleEntity target, AttackModule attack)
    {
        entity.NextAttack = Math.Max(entity.NextAttack, battle.Now - BattleRules.Step) + attack.FireRate;
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Attack, new OnStartAttackCommand
        {
            senderId = entity.PlayerId,
            targetId = target.EntityId,
            sourceId = entity.EntityId
        }));
        var run = PartRun.On(entity, target, attack.AttackParts) with { SelfParts = attack.EndSelfParts };
        if (attack.DelayBeforeAttack <= 0)
        {
            battle.PartRunner.Start(run);
            return;
        }
        run.Time = battle.Now + attack.DelayBeforeAttack;
        battle.Schedule.Add(run.Time, () =>
        {
            if (entity.IsAlive) battle.PartRunner.Run(run);
        });
    }
}
