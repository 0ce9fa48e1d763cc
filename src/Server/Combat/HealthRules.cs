using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>Health, and death.</summary>
sealed class HealthRules(Battle battle)
{
    public void Hurt(BattleEntity victim, float damage, BattleEntity? source)
    {
        if (!victim.CanBeHit) return;
        victim.Health = Math.Max(0, victim.Health - damage * victim.DamageFactor);
        if (victim.Health > 0 || victim.Kind.IsNexus) TellHealth(victim, source);
        if (victim.Health == 0) Kill(victim, source);
        else if (victim is BattleTower { Kind.StrikesBack: true } castle) StrikeBack(castle);
    }

    public void Heal(BattleEntity piece, float percent, BattleEntity? source)
    {
        piece.Health = Math.Min(piece.Kind.MaxHealth, piece.Health + piece.Kind.MaxHealth * percent / 100);
        TellHealth(piece, source);
    }

    public void Kill(BattleEntity piece, BattleEntity? killer, bool noEnergy = false)
    {
        if (!piece.IsAlive) return;
        (piece.IsAlive, piece.Destroyer) = (false, killer);
        if (piece is BattlePawn unit) unit.Owner!.Units.Remove(unit);
        else Fall((BattleTower)piece);
        battle.Tell(view => view.Enqueue(News.Destroyed, new OnEntityDestroyCommand
        {
            sender = piece.PlayerId,
            entityId = piece.EntityId,
            payload = new() { noEnergy = noEnergy, destroyer = killer?.EntityId ?? default }
        }));
    }

    void Fall(BattleTower tower)
    {
        tower.Owner!.Towers.Remove(tower);
        battle.Field.Remove(tower);
        battle.Energy.Release(tower);
    }

    /// <summary>Each time that a castle has lost a third it hits everything around it.</summary>
    void StrikeBack(BattleTower castle)
    {
        if (castle.Flags <= castle.AnsweredFlags) return;
        castle.AnsweredFlags = castle.Flags;
        battle.Tell(view => view.Enqueue(News.Attack, new OnComebackActivateCommand { senderId = castle.PlayerId, targetId = castle.EntityId, sourceId = castle.EntityId }));
        battle.Effects.Start(PartRun.On(castle, castle, battle.Content.Comeback));
    }

    void TellHealth(BattleEntity piece, BattleEntity? source) =>
        battle.Tell(view => view.Enqueue(News.Health, new OnEntityChangeHealthCommand
        {
            sender = source?.PlayerId ?? default,
            entityId = piece.EntityId,
            sourceEntityId = source?.EntityId ?? default,
            absolute = piece.Health
        }));
}
