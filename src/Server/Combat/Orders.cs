/*
 * Turns a player's request to build or to cast into changes of the battle. Build and Cast make all
 * their checks first and throw a Refusal at the first that fails; only then do they pay, act and
 * tell the clients. Place neither checks nor takes payment, so its caller must have settled both.
 */
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match.Commands;
using Server.Host;

namespace Server.Combat;

/// <summary>What players ask for. What the rules forbid is refused before anything changes.</summary>
sealed class Orders(Battle battle)
{
    /// <summary>
    /// Spells cast by both sides together. A cast raises it first and takes the new value as its
    /// number, so the first spell is 1.
    /// </summary>
    public uint SpellCount { get; private set; }

    public void Build(Side side, string? card, MapCell? anchor, EntityId feederId)
    {
        var kind = Playable(side, card);
        if (!kind.IsTower) throw new Refusal($"{card} is no tower");
        // Every cell that the tower would cover must be free for this player, not just the corner.
        if (anchor is not { } corner || !Helper.GetPositionsFromSize(corner, kind.Size).All(cell => battle.Field.CanBuild(side.Player, cell)))
            throw new Refusal("Nothing can be built there");
        var feeder = FindFeeder(side, corner, feederId) ?? throw new Refusal("No energy reaches the place");

        // Paid before the tower is placed, so that the message about it carries the mana that is
        // left.
        Pay(side, kind);
        Place(side, kind, corner, feeder);
    }

    /// <summary>A tower begins to be built.</summary>
    public void Place(Side side, EntityStats kind, MapCell corner, BattleTower feeder)
    {
        var tower = new BattleTower(battle.NextEntityId(), kind, side, corner, battle.Field.Grid);
        side.Towers.Add(tower);
        battle.Field.Place(tower);
        battle.Energy.Feed(tower, feeder);
        battle.Tell(view => view.Enqueue(News.Built, new OnEntityCreatedCommand
        {
            entityId = tower.EntityId,
            sourceId = new(kind.Id),
            playerId = side.Player,
            parentId = feeder.EntityId,
            level = kind.Level,
            entityType = "tower",
            position = view.Index(tower.PhysicPosition),
            payload = new() { currentMana = ManaFor(view, side) }
        }));
        // Until the ready time the tower stands on the field without being activated. That time is
        // asked for only after Feed has linked the tower to its feeder.
        battle.Agenda.Add(battle.Energy.ReadyTime(tower), () => battle.Energy.Activate(tower));
    }

    public void Cast(Side side, string? card, MapCell? place)
    {
        var kind = Playable(side, card);
        if (kind.SpellParts is not { } parts) throw new Refusal($"{card} is no spell");
        if (place is not { } cell || !battle.Field.Grid.Contains(cell)) throw new Refusal("The place is off the map");

        Pay(side, kind);
        var number = ++SpellCount;
        battle.Tell(view => view.Enqueue(News.Created, new OnCastSpellCommand
        {
            sourceId = new(kind.Id),
            playerId = side.Player,
            position = view.Index(cell),
            level = kind.Level,
            payload = new() { currentMana = ManaFor(view, side) }
        }));
        var point = battle.Field.Grid.CellToWorld(cell);
        // A spell has no source, and its only target is a place with equal start and end, so parts
        // that need an entity do nothing until another part has found some.
        battle.Effects.Start(new(side, null, kind.Level, parts, [new(null, point, point)]) { SpellNumber = number });
    }

    /// <summary>
    /// Checks what building and casting have in common and changes nothing. Mana equal to the price
    /// is enough: a card for 4 can be played with 4.
    /// </summary>
    EntityStats Playable(Side side, string? card)
    {
        if (battle.PlayTime < 0 || battle.Result != null) throw new Refusal("The match is not running");
        if (card == null || !battle.Content.IsCard(card) || !side.Hand.Holds(card)) throw new Refusal("The card is not in the hand");
        var kind = battle.Content.Kind(card, side.Contender.CardLevel(card));
        return kind.Mana <= side.Mana ? kind : throw new Refusal("Too little mana");
    }

    static void Pay(Side side, EntityStats kind)
    {
        side.Mana -= kind.Mana;
        side.Hand.Play(kind.Id);
    }

    /// <summary>The tower that the player chose, if it may feed that place, else the first that may.</summary>
    BattleTower? FindFeeder(Side side, MapCell cell, EntityId chosen)
    {
        // Towers without an energy module count as empty ground here, and an infinite cost marks a
        // node that cannot feed the place.
        var able = Connections.FindConnectNodes(battle.Field.Grid, cell, side.Player, place => battle.Field.TowerAt(place) is { Kind.Energy: not null } tower ? (tower, tower.Kind.Size) : (null, 0))
            .Where(found => float.IsFinite(found.Cost)).Select(found => found.Node).ToArray();
        return Array.Find(able, tower => tower.EntityId == chosen) ?? able.FirstOrDefault();
    }

    /// <summary>
    /// Only the side's own feed learns its mana; others get -1.
    /// </summary>
    static int ManaFor(PlayerFeed view, Side side) => view.Side == side ? side.Mana : -1;
}
