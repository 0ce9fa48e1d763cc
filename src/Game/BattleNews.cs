/*
 * Turns the messages of a running battle into changes on the client's entities. TellBeginning
 * spawns the towers that stand at the start, under the ids the fight gave them. After that Tell
 * takes one message at a time, and Apply chooses by its type which factory, module or event
 * carries it out. Later messages name entities by those same ids, so an entity has to be spawned
 * before a message speaks of it.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Server.Combat;

namespace Game;

/// <summary>Does on the client's field what the server's battle tells.</summary>
sealed class BattleNews(Scope battle)
{
    readonly CardService cards = battle.Get<CardService>();
    readonly EntityService entities = battle.Get<EntityService>();

    /// <summary>The towers that stand there from the start.</summary>
    public void TellBeginning(Battle fight, View view)
    {
        foreach (var tower in fight.Sides.SelectMany(side => side.Towers).Concat(fight.NeutralTowers))
            battle.Get<TowerFactory>().SpawnLocal(new(cards.GetTower(new(tower.Kind.Id)), Map.GetPosition(view.Anchor(tower.Cells[0], tower.Kind.Size)), tower.PlayerId)
            {
                // The fight's own id is kept, because Find and Victim look the tower up by it when
                // later messages arrive.
                EntityId = tower.EntityId, Level = tower.Kind.Level, IsNexus = tower.Kind.IsCastle,
            }, isActive: tower.IsActive);
    }

    public void Tell(IData message) => Loop.Current.Try(Apply, message);

    void Apply(IData message)
    {
        switch (message)
        {
            // Has to stand before the plain OnEntityCreatedCommand case, which matches pawns too.
            case OnEntityCreatedCommand { IsPawn: true } unit:
                // The spawn is not awaited, so the next message may be applied before it has
                // completed.
                battle.Get<PawnFactory>().SpawnLocal(new(cards.GetPawn(unit.sourceId), unit.entityId, unit.PhysicPosition, unit.playerId) { ParentId = unit.parentId, Level = unit.level }, unit.ActivationDelay).Forget();
                break;
            case OnEntityCreatedCommand tower:
                battle.Get<TowerFactory>().SpawnLocal(new(cards.GetTower(tower.sourceId), tower.Position, tower.playerId) { EntityId = tower.entityId, ParentId = tower.parentId, Level = tower.level });
                break;
            case OnCastSpellCommand spell:
                battle.Get<SpellFactory>().SpawnLocal((SpellModel)cards.GetCardSync(spell.sourceId)!, spell.Position, spell.playerId, spell.level);
                break;
            case OnTowerActivateCommand tower: Find(tower.entityId).Activate(); break;
            case OnEntitySetRouteCommand route: Find(route.entityId).GetModuleComponent<IMovable>()!.SetPath(route.GetPath()); break;
            // A target that is unknown or has no IVictim module arrives as null, while an unknown
            // attacker makes Find throw.
            case OnEntityChangeTargetCommand change: Find(change.entityId).GetModuleComponent<IAttacker>()!.SetTarget(Victim(change.targetId)); break;
            case OnStartAttackCommand attack: Find(attack.sourceId).GetModuleComponent<IAttacker>()!.StartAttack(Victim(attack.targetId)); break;
            case OnEntityChangeHealthCommand change:
                var victim = Victim(change.entityId)!;
                // The message carries the new health, not the loss. From 100 to 70 the victim
                // takes 30 damage from the source; from 70 to 100, or with no change, the value is
                // just set.
                if (change.absolute < victim.Health) victim.TakeDamage(entities.GetEntity(change.sourceEntityId), victim.Health - change.absolute);
                else victim.Health = change.absolute;
                break;
            case OnEntityCaptureCommand capture:
                var captured = (ITower)Find(capture.entityId);
                captured.ParentId = capture.parentId;
                captured.ChangeOwner(capture.ownerId, Find(capture.parentId));
                break;
            // The destroyed entity must exist, but its source may be gone already: then null is
            // passed on.
            case OnEntityDestroyCommand end: entities.DestroyEntity(Find(end.entityId), entities.GetEntity(end.Source), end.NoEnergy); break;
            case OnChangeManaCommand mana:
                foreach (var source in mana.sourceList) battle.Get<EventDispatcher>().Trigger(new OnSourceChangeMana(source.entityId, source.delta));
                break;
        }
    }

    IVictim? Victim(EntityId id) => entities.GetEntity(id)?.GetModuleComponent<IVictim>();
    /// <summary>
    /// For messages that make no sense without their entity; Victim is for those where null is an
    /// answer.
    /// </summary>
    IEntity Find(EntityId id) => entities.GetEntity(id) ?? throw new ArgumentException($"Entity {id} not found");
}
