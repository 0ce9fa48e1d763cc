using Halden.Combat.Modules;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>Who fights whom, and when.</summary>
sealed class Attacks(Battle battle)
{
    /// <summary>Strikes when it is time.</summary>
    /// <returns>Whether a target is in reach, so that a unit stands.</returns>
    public bool Fight(BattleEntity piece)
    {
        var attack = piece.Kind.Attack!;
        if (piece.ShownTarget is { IsAlive: false }) Mourn(piece, attack);
        if (battle.IsDue(piece.NextLook)) Look(piece, attack);
        if (piece.Target is not { } target || !IsInReach(piece, target, attack)) return false;
        if (battle.IsDue(piece.NextAttack)) Strike(piece, target, attack);
        return true;
    }

    /// <summary>A unit may hurry while its target is in sight but not in reach. The client does so by itself, by the same rule.</summary>
    public void Charge(BattlePawn unit)
    {
        if (unit.Kind.Charge is not { SpeedMultiplier: > 0 } charge) return;
        var inSight = unit.ShownTarget is { } target && unit.Reaches(target, unit.Kind.Attack!.AggressionRadius) && !(unit.IsCharging && unit.Reaches(target, unit.Kind.Attack.AttackRadius));
        if (inSight == unit.IsCharging || inSight && !battle.IsDue(unit.NextCharge)) return;
        unit.IsCharging = inSight;
        unit.SpeedFactor = inSight ? charge.SpeedMultiplier : 1;
        if (!inSight) unit.NextCharge = battle.Now + charge.Cooldown;
    }

    /// <summary>A unit stands for a while. It looks for another target when the clients have seen this one die: else they let it walk on.</summary>
    void Mourn(BattleEntity piece, AttackModule attack)
    {
        piece.Target = piece.ShownTarget = null;
        if (piece is not BattlePawn unit) return;
        unit.StandsUntil = battle.Now + attack.ResetTargetStopTime;
        unit.NextLook = Math.Max(unit.NextLook, battle.Now + BattleRules.Step);
    }

    /// <summary>A target in reach is kept until it dies; only who prefers units gives up a tower for one.</summary>
    void Look(BattleEntity piece, AttackModule attack)
    {
        piece.NextLook = battle.Now + BattleRules.Look;
        var keeps = piece.Target != null && IsInReach(piece, piece.Target, attack);
        if (keeps && (attack.PriorityType != TargetTypeEnum.Pawn || piece.Target is BattlePawn)) return;
        var found = Choose(piece, attack, attack.AttackRadius);
        if (keeps && found is not BattlePawn) return;
        if (found == null && piece is BattlePawn) found = Choose(piece, attack, attack.AggressionRadius);
        if (found == piece.Target) return;
        piece.Target = found;
        if (found == null) return;
        piece.ShownTarget = found;
        battle.Tell(view => view.Enqueue(News.Target, new OnEntityChangeTargetCommand { entityId = piece.EntityId, targetId = found.EntityId }));
    }

    BattleEntity? Choose(BattleEntity piece, AttackModule attack, float reach)
    {
        BattleEntity? best = null;
        (bool, int, int, uint) bestRank = default;
        foreach (var other in piece.Owner!.Other.Pieces)
        {
            if (!other.CanBeHit || !MayHit(attack, other) || !piece.Reaches(other, reach)) continue;
            var distance = piece.DistanceSquared(other);
            if (distance < attack.BlindRadius * attack.BlindRadius) continue;
            var rank = (!KindOf(other).HasFlag(attack.PriorityType) || attack.PriorityType == TargetTypeEnum.None, -other.Kind.Priority, distance, other.EntityId.Value);
            if (best == null || rank.CompareTo(bestRank) < 0) (best, bestRank) = (other, rank);
        }
        return best;
    }

    static bool MayHit(AttackModule attack, BattleEntity other) =>
        (attack.AvailableTargets & KindOf(other)) != 0 && (other is BattleTower || (attack.AvailableTargetsMoveType & other.Kind.MoveType) != 0);

    static TargetTypeEnum KindOf(BattleEntity piece) =>
        piece is BattlePawn ? TargetTypeEnum.Pawn : piece.Kind.IsNexus ? TargetTypeEnum.Nexus : TargetTypeEnum.Tower;

    static bool IsInReach(BattleEntity piece, BattleEntity target, AttackModule attack) =>
        piece.Reaches(target, attack.AttackRadius) && piece.DistanceSquared(target) >= attack.BlindRadius * attack.BlindRadius;

    void Strike(BattleEntity piece, BattleEntity target, AttackModule attack)
    {
        piece.NextAttack = Math.Max(piece.NextAttack, battle.Now - BattleRules.Step) + attack.FireRate;
        battle.Tell(view => view.Enqueue(News.Attack, new OnStartAttackCommand { senderId = piece.PlayerId, targetId = target.EntityId, sourceId = piece.EntityId }));
        var deed = PartRun.On(piece, target, attack.AttackParts) with { SelfParts = attack.EndSelfParts };
        if (attack.DelayBeforeAttack <= 0) battle.Effects.Start(deed);
        else battle.Agenda.Add(deed.Time = battle.Now + attack.DelayBeforeAttack, () => { if (piece.IsAlive) battle.Effects.Run(deed); });
    }
}
