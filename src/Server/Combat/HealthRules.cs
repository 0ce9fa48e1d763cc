/*
 * Changes the health of entities and carries out their deaths. TakeDamage, Heal and SetHealth
 * store the new value and then tell the clients, and damage that brings health to 0 leads on to
 * Kill. Kill is also called by the energy rules for towers that were cut off. For a tower it sets
 * off more: the field is cleared, the towers it fed seek a new parent or are cut off, and the mode
 * is told.
 */
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>Health, and death.</summary>
sealed class HealthRules(Battle battle)
{
    /// <summary>
    /// The damage is multiplied by the victim's factor: 30 at a factor of 0.5 takes 100 health to
    /// 85. A victim without an owner passes the invulnerability check.
    /// </summary>
    public void TakeDamage(BattleEntity victim, float damage, BattleEntity? source)
    {
        if (!victim.CanBeHit || victim.Owner is { IsInvulnerable: true }) return;
        victim.Health = Math.Max(0, victim.Health - damage * victim.DamageFactor);
        // Death is told by the destroy message alone, except for a nexus, whose 0 is sent as well.
        if (victim.Health > 0 || victim.Stats.IsNexus) BroadcastHealth(victim, source);
        if (victim.Health == 0) Kill(victim, source);
        else if (victim is BattleTower { Stats.HasComeback: true } nexus) ActivateComeback(nexus);
    }

    /// <summary>
    /// The percentage is of the maximum, not of what is left: 20 percent of 500 adds 100, but from
    /// 450 it stops at 500.
    /// </summary>
    public void Heal(BattleEntity entity, float percent, BattleEntity? source)
    {
        entity.Health = Math.Min(entity.Stats.MaxHealth, entity.Health + entity.Stats.MaxHealth * percent / 100);
        BroadcastHealth(entity, source);
    }

    /// <summary>Sets the health for a script. It counts as nobody's attack, and kills nothing.</summary>
    public void SetHealth(BattleEntity entity, float health)
    {
        entity.Health = health;
        BroadcastHealth(entity, null);
    }

    public void Kill(BattleEntity entity, BattleEntity? killer, bool noEnergy = false)
    {
        // A cut-off tower has its death scheduled and may be shot down before, so a second call
        // must change nothing and send nothing.
        if (!entity.IsAlive) return;
        entity.IsAlive = false;
        entity.Destroyer = killer;
        if (entity is BattlePawn pawn) pawn.Owner!.Pawns.Remove(pawn);
        else RemoveTower((BattleTower)entity);
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Destroyed, new OnEntityDestroyCommand
        {
            sender = entity.PlayerId,
            entityId = entity.EntityId,
            payload = new() { noEnergy = noEnergy, destroyer = killer?.EntityId ?? default }
        }));
    }

    /// <summary>
    /// The tower leaves its owner's list before Release, which searches that list for new parents.
    /// The mode hears last, when the orphans are already settled.
    /// </summary>
    void RemoveTower(BattleTower tower)
    {
        tower.Owner!.Towers.Remove(tower);
        battle.Field.Remove(tower);
        battle.Energy.Release(tower);
        battle.Mode.OnTowerDestroyed(tower);
    }

    /// <summary>Each time that a nexus has lost a third it hits everything around it.</summary>
    void ActivateComeback(BattleTower nexus)
    {
        // ComebackFlags is the count already answered. A hit that raises Flags from 0 to 2 sets
        // off one comeback, not two.
        if (nexus.Flags <= nexus.ComebackFlags) return;
        nexus.ComebackFlags = nexus.Flags;
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Attack, new OnComebackActivateCommand
        {
            senderId = nexus.PlayerId,
            targetId = nexus.EntityId,
            sourceId = nexus.EntityId
        }));
        battle.PartRunner.Start(PartRun.On(nexus, nexus, battle.Content.Comeback));
    }

    void BroadcastHealth(BattleEntity entity, BattleEntity? source) =>
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Health, new OnEntityChangeHealthCommand
        {
            sender = source?.PlayerId ?? default,
            entityId = entity.EntityId,
            sourceEntityId = source?.EntityId ?? default,
            absolute = entity.Health
        }));
}
