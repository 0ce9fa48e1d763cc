/*
 * Checks a side's request to play a card and then carries it out as a tower or a spell. Build and
 * Cast both ask Playable first, then check the place, and throw a Refusal before mana, hand or
 * field are touched. Only then do they pay. Build goes on to Place, which registers, connects and
 * announces the tower and schedules its activation; Cast announces the spell and hands its parts
 * to the part runner. Place checks and charges nothing itself, so whoever calls it directly must
 * have settled both.
 */
using Halden.Combat.Energy;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match.Commands;
using Server.Host;

namespace Server.Combat;

/// <summary>Plays the cards that players ask for. What the rules forbid is refused before anything changes.</summary>
sealed class CardPlay(Battle battle)
{
    /// <summary>
    /// Counts the spells of both sides together. It is raised before use, so the first spell has
    /// number 1.
    /// </summary>
    public uint SpellCount { get; private set; }

    public void Play(Side side, PlayedCard played)
    {
        if (played.IsSpell) Cast(side, played.Card, played.Cell);
        else Build(side, played.Card, played.Cell, played.Parent, played.IsBonus);
    }

    public void Build(Side side, string? card, MapCell? anchor, EntityId parentId, bool isBonus = false)
    {
        // Bonus cards take the same route, but Playable compares them with the side's bonus card
        // and skips the mana check.
        var stats = Playable(side, card, isBonus);
        if (!stats.IsTower) throw new Refusal($"{card} is no tower");
        // A missing anchor is refused here too. Every cell that the tower would cover must be free
        // turf inside the player's build area, not just the corner.
        if (anchor is not { } corner || !Helper.GetPositionsFromSize(corner, stats.Size).All(cell => battle.Field.CanBuild(side.Player, cell)))
            throw new Refusal("Nothing can be built there");
        // The parent is found before anything is paid, so a tower out of reach of energy costs
        // neither mana nor card.
        var parent = FindParent(side, corner, parentId) ?? throw new Refusal("No energy reaches the place");

        // A bonus card costs no mana and leaves the hand as it is. Clearing it makes it good for
        // one tower only.
        if (isBonus) side.BonusCard = null;
        else Pay(side, stats);
        Place(side, stats, corner, parent);
    }

    /// <summary>A tower begins to be built.</summary>
    public void Place(Side side, EntityStats stats, MapCell corner, BattleTower parent)
    {
        var tower = new BattleTower(battle.NextEntityId(), stats, side, corner, battle.Field.Grid);
        side.Towers.Add(tower);
        battle.Field.Place(tower);
        // Must come before PlanActivation, which walks up the parents to measure the way and reads
        // the parent's own activation time.
        battle.Energy.Connect(tower, parent);
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Built, new OnEntityCreatedCommand
        {
            entityId = tower.EntityId,
            sourceId = new(stats.Id),
            playerId = side.Player,
            parentId = parent.EntityId,
            level = stats.Level,
            entityType = "tower",
            position = feed.AnchorMiddle(corner, stats.Size),
            payload = new() { currentMana = ManaFor(feed, side) }
        }));
        // The tower may die before its time comes; Activate then does nothing, so the entry needs
        // no removal.
        battle.Schedule.Add(battle.Energy.PlanActivation(tower), () => battle.Energy.Activate(tower));
        battle.Mode.OnTowerGained(tower);
    }

    public void Cast(Side side, string? card, MapCell? place)
    {
        var stats = Playable(side, card);
        if (stats.SpellParts is not { } parts) throw new Refusal($"{card} is no spell");
        // Unlike a tower, a spell needs no build area, free cell or energy, only a cell on the
        // map.
        if (place is not { } cell || !battle.Field.Grid.Contains(cell)) throw new Refusal("The place is off the map");

        Pay(side, stats);
        uint number = ++SpellCount;
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Created, new OnCastSpellCommand
        {
            sourceId = new(stats.Id),
            playerId = side.Player,
            position = feed.Index(cell),
            level = stats.Level,
            payload = new() { currentMana = ManaFor(feed, side) }
        }));
        var point = battle.Field.Grid.CellToWorld(cell);
        battle.PartRunner.Start(new(side, null, stats.Level, parts, [new(null, point, point)]) { SpellNumber = number });
    }

    /// <summary>
    /// Returns the stats at the level this side has for the card, or throws. A null card counts as
    /// not held, and stats are looked up only once the content knows the card.
    /// </summary>
    EntityStats Playable(Side side, string? card, bool isBonus = false)
    {
        if (battle.PlayTime < 0 || battle.Result != null) throw new Refusal("The match is not running");
        bool isHeld = card != null && (isBonus ? card == side.BonusCard : Holds(side, card));
        if (!isHeld || !battle.Content.IsCard(card)) throw new Refusal("The card is not in the hand");
        var stats = battle.Content.Stats(card, side.Contender.CardLevel(card));
        if (!isBonus && battle.Mode.LimitsCards && stats.Mana > side.Mana) throw new Refusal("Too little mana");
        return stats;
    }

    /// <summary>
    /// With limits only the cards in hand count, without them the whole deck.
    /// </summary>
    bool Holds(Side side, string card) => battle.Mode.LimitsCards ? side.Hand.Holds(card) : side.Contender.Deck.Contains(card);

    /// <summary>Without limits, a card that is too dear is free.</summary>
    void Pay(Side side, EntityStats stats)
    {
        // With limits Playable has already refused a card that is too dear, so this subtracts each
        // time. Without them, a card for 5 at 3 mana leaves the 3 untouched.
        if (stats.Mana <= side.Mana) side.Mana -= stats.Mana;
        // The hand looks the card up by this id, so it must be the one that Holds found; an
        // unknown id would give index -1 and throw.
        if (battle.Mode.LimitsCards) side.Hand.Play(stats.Id);
    }

    /// <summary>The tower that the player chose, if it may feed that place, else the first that may.</summary>
    public BattleTower? FindParent(Side side, MapCell cell, EntityId chosen)
    {
        (BattleTower?, int) NodeAt(MapCell place) =>
            battle.Field.TowerAt(place) is { Stats.Energy: not null } tower ? (tower, tower.Stats.Size) : (null, 0);

        // Only towers with an energy module are offered as nodes, and those with an infinite cost
        // are dropped. If none is left the result is null, which Build turns into a refusal.
        var able = Connections.FindConnectNodes(battle.Field.Grid, cell, side.Player, NodeAt)
            .Where(found => float.IsFinite(found.Cost)).Select(found => found.Node).ToArray();
        return Array.Find(able, tower => tower.EntityId == chosen) ?? able.FirstOrDefault();
    }

    /// <summary>
    /// The other side gets -1 instead of the amount, so its client does not learn this side's mana.
    /// </summary>
    static int ManaFor(PlayerFeed feed, Side side) => feed.Side == side ? side.Mana : -1;
}
