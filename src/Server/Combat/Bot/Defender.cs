using System.Numerics;
using Halden.Combat.Maps;
using Halden.Combat.Parts;
using Halden.Common;
using Halden.Data;
using Server.Combat.Modes;

namespace Server.Combat.Bot;

/// <summary>How far a <see cref="Defender"/> dares to build.</summary>
enum DefenderStyle
{
    /// <summary>Plays no card.</summary>
    Idle,
    /// <summary>Builds at the ways round the nexus, and nowhere else.</summary>
    Home,
    /// <summary>Keeps a growing guard at home; with the rest it builds towards springs and fog, until the last third.</summary>
    Sensible,
    /// <summary>Goes out whenever no enemy is near the nexus.</summary>
    Roamer
}

/// <summary>A plain player of sieges, by which the difficulty of regions is measured.</summary>
sealed class Defender
{
    /// <summary>Seconds between two thoughts, and until the sensible one wants one more shooter at home.</summary>
    const double Pause = 1.5, SecondsAGuard = 40;
    /// <summary>So many enemies near the nexus call the sensible one home.</summary>
    const int Crowd = 3;
    /// <summary>Map cells from the nexus.</summary>
    const float HomeRadius = 7.5f;

    readonly Siege siege;
    readonly DefenderStyle style;
    readonly Random random;
    readonly PawnPaths homewards, outwards;
    double nextThought;

    public Defender(Siege siege, DefenderStyle style, Random random)
    {
        this.siege = siege;
        this.style = style;
        this.random = random;
        homewards = new(Field, siege.Enemy, () => Side.Nexus.Cells, Siege.TowerCost);
        outwards = new(Field, Side, Destinations, BattleRules.LawnCost);
    }

    Battle Battle => siege.Battle;
    Field Field => Battle.Field;
    Side Side => siege.Player;
    int EnemiesAtHome => siege.Enemy.Pawns.Count(IsAtHome);

    /// <summary>Is asked after each step; gives a card that can be played now, if it wants to play one.</summary>
    public PlayedCard? Think()
    {
        if (style == DefenderStyle.Idle || Battle.Result != null || Battle.PlayTime < nextThought) return null;
        nextThought = Battle.PlayTime + Pause;
        bool goesOut = GoesOut();
        if (Side.BonusCard is { } bonus && Place(StatsOf(bonus), goesOut) is { } free) return free with { IsBonus = true };

        var hand = Side.Hand.Cards.Select(StatsOf).ToArray();
        var strike = hand.Where(card => card.Mana <= Side.Mana).Select(card => Aim(card, atLeast: 4)).FirstOrDefault(aimed => aimed != null);
        if (strike != null) return strike;

        var wanted = hand.MinBy(card => (Rank(card, goesOut), card.Mana))!;
        if (wanted.Mana > Side.Mana) return null;
        return wanted.IsTower ? Place(wanted, goesOut) : Aim(wanted, atLeast: 1) ?? new(wanted.Id, Side.Nexus.Middle, IsSpell: true);
    }

    bool GoesOut()
    {
        int guards = Side.Towers.Count(tower => tower.Stats is { Attack: not null, IsNexus: false } && IsAtHome(tower));
        int wanted = 2 + (int)(Battle.PlayTime / SecondsAGuard);
        return style switch
        {
            DefenderStyle.Sensible => EnemiesAtHome < Crowd && guards >= wanted && Battle.PlayTime < 2 * Battle.TimeLeft,
            DefenderStyle.Roamer => EnemiesAtHome == 0,
            _ => false
        };
    }

    /// <summary>The card with the lowest rank is played. When none is useful, the cheapest is played to get another one.</summary>
    static int Rank(EntityStats card, bool goesOut) => card switch
    {
        { ManaSource: not null } => 0,
        { Attack: not null } => goesOut ? 2 : 1,
        { IsTower: true } when goesOut => 1,
        _ => 3
    };

    /// <summary>A damaging spell on the thickest crowd in sight.</summary>
    PlayedCard? Aim(EntityStats card, int atLeast)
    {
        if (card.SpellParts?.Exists(part => part is DamagePart) != true) return null;
        var seen = siege.Enemy.Pawns.FindAll(pawn => siege.IsRevealed(pawn.Cell));
        int Hit(BattlePawn middle) => seen.Count(pawn => pawn.IsWithin(middle.PhysicPosition, card.Radius));

        return seen.MaxBy(Hit) is { } best && Hit(best) >= atLeast ? new(card.Id, best.Cell, IsSpell: true) : null;
    }

    PlayedCard? Place(EntityStats card, bool goesOut)
    {
        var cells = Field.Areas.GetBuildArea(Side.Player).Where(cell => Field.CanBuild(Side.Player, cell)).ToArray();
        // A tower without an attack guards nothing, so it is built outwards while few enemies are at home.
        bool isSpare = style != DefenderStyle.Home && card.Attack == null && EnemiesAtHome < Crowd;
        var valueOf = goesOut || isSpare ? OutwardValue(card) : GuardValue(card);
        return cells.OrderByDescending(cell => valueOf(cell) + random.NextDouble())
            .Where(cell => Battle.CardPlay.FindParent(Side, cell, default) != null)
            .Select(cell => new PlayedCard(card.Id, cell))
            .FirstOrDefault();
    }

    /// <summary>Shooters cover the last stretch of the enemy's ways; all else stands near the nexus and off those ways.</summary>
    Func<MapCell, double> GuardValue(EntityStats card)
    {
        var sources = siege.Enemy.Towers.Where(tower => tower.Stats.Tag is CardTag.SurvivalPortal or CardTag.Fort);
        var ways = sources.SelectMany(tower => homewards.From(tower.Anchor)).Where(cell => FromNexus(cell) < HomeRadius).ToArray();
        if (card.Attack == null) return cell => -FromNexus(cell) - (ways.Contains(cell) ? 3 : 0);
        float reach = Situation.Reach(card);
        double share = 40d / Math.Max(1, ways.Length);
        return cell => share * ways.Count(way => way.Distance(cell) <= reach) - FromNexus(cell);
    }

    /// <summary>As far as it gets on the way to the next destination, lifting as much fog as it can.</summary>
    Func<MapCell, double> OutwardValue(EntityStats card)
    {
        outwards.Outdate();
        int radius = card.FogRadius ?? 0;
        return cell => 0.2 * Helper.GetArea(cell, radius, 0).Count(other => IsHidden(other) && other.Distance(cell) <= radius)
            - outwards.From(cell).Count();
    }

    /// <summary>The springs that are not yet taken; after them whatever is still hidden.</summary>
    IEnumerable<MapCell> Destinations()
    {
        var springs = Battle.NeutralTowers.Where(spring => spring.Owner != Side && spring.ManaGiven == 0).Select(spring => spring.Anchor).ToArray();
        if (springs.Length > 0) return springs;
        return Enumerable.Range(0, Field.Grid.Width * Field.Grid.Height).Select(Field.Grid.GetPosition).Where(IsHidden);
    }

    EntityStats StatsOf(string card) => Battle.Content.Stats(card, Side.Contender.CardLevel(card));
    bool IsHidden(MapCell cell) => Field.IsTurf(cell) && !siege.IsRevealed(cell);
    bool IsAtHome(BattleEntity entity) => Vector2.Distance(entity.Position, Side.Nexus.Position) < HomeRadius;
    float FromNexus(MapCell cell) => cell.Distance(Side.Nexus.Middle);
}
