using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Settings;
using Server.Combat.Bot;

namespace Server.Combat;

/// <summary>
/// One match, from the moment when its clock starts to its result, without connections or clocks of its own: requests and
/// steps go in, news come out. The same seed and the same requests give the same match.
/// </summary>
sealed class Battle
{
    readonly MatchSettingsData settings;
    readonly Buffs buffs;
    readonly Attacks fighters;
    readonly Walkers walkers;
    readonly NeutralTowers neutralTowers;
    readonly List<PlayerFeed> views = [];
    readonly List<Opponent> opponents = [];
    int steps;
    uint lastEntityId = BattleRules.FirstEntityId - 1;

    public Battle(BattleContent content, string mapId, MatchSettingsData settings, int seed, Contender below, Contender above)
    {
        (Content, this.settings, Seed, Random) = (content, settings, seed, new(seed));
        Sides = [new(1, below, Random), new(2, above, Random)];
        (Sides[0].Other, Sides[1].Other) = (Sides[1], Sides[0]);
        var map = content.Map(mapId);
        Field = new(map, [below.Player, above.Player]);
        foreach (var side in Sides) side.Ways = new(Field, side);
        buffs = new(this);
        Effects = new(this, buffs);
        Life = new(this);
        Energy = new(this);
        Orders = new(this);
        fighters = new(this);
        walkers = new(this);
        Works = new(this);
        neutralTowers = new(this);
        Populate(map);
    }

    /// <summary>What players may do.</summary>
    public Orders Orders { get; }
    public BattleContent Content { get; }
    public int Seed { get; }
    public Random Random { get; }
    public Side[] Sides { get; }
    public Field Field { get; }
    public Agenda Agenda { get; } = new();
    public PartRunner Effects { get; }
    public HealthRules Life { get; }
    public Energy Energy { get; }
    public TowerProduction Works { get; }

    /// <summary>Seconds since the clock started.</summary>
    public double Now => steps * BattleRules.Step;
    /// <summary>Whether a time has come. Sums of tenths are not exact: without a grain of tolerance much would come a step late.</summary>
    public bool IsDue(double time) => Now > time - 1e-6;
    /// <summary>Seconds of play; negative during the delay at the start.</summary>
    public double PlayTime => Now - settings.startDelay;
    public double TimeLeft => settings.matchDuration - PlayTime;
    public int MaxMana => settings.maxMana;
    public BattleResult? Result { get; private set; }

    public IEnumerable<BattleTower> Towers => Sides.SelectMany(side => side.Towers).Concat(neutralTowers.All);

    public void Step()
    {
        if (Result != null) return;
        steps++;
        if (PlayTime < 0) return;
        Agenda.Run(IsDue);
        foreach (var side in Order()) foreach (var tower in side.Towers) Work(tower);
        foreach (var side in Order()) Works.GiveMana(side);
        neutralTowers.Step();
        Move([.. Order().SelectMany(side => side.Units)]);
        Result = BattleResult.Judge(this);
        if (Result == null) opponents.ForEach(opponent => opponent.Think());
    }

    /// <summary>Lets the server play one side.</summary>
    public void Join(Side side, Strength strength) => opponents.Add(new(this, side, strength));

    /// <summary>Ends the match by something else than the fight.</summary>
    public void End(BattleResult result) => Result ??= result;

    public EntityId NextEntityId() => new(++lastEntityId);

    /// <summary>The news for one player, from now on.</summary>
    public PlayerFeed Watch(Side side)
    {
        views.RemoveAll(view => view.Side == side);
        var watching = new PlayerFeed(side, Field.Grid) { KnownSpells = Orders.SpellCount };
        views.Add(watching);
        return watching;
    }

    public IEnumerable<BattleTower> NeutralTowers => neutralTowers.All;

    /// <summary>The side's own towers and the neutral ones that it holds.</summary>
    public IEnumerable<BattleTower> ManaSources(Side side) => side.Towers.Concat(neutralTowers.HeldBy(side));

    public void Tell(Action<PlayerFeed> news) => views.ForEach(news);

    /// <summary>By turns, so that neither side is always first.</summary>
    IEnumerable<Side> Order() => steps % 2 == 0 ? Sides : Sides.Reverse();

    void Work(BattleTower tower)
    {
        if (!tower.IsActive) return;
        buffs.Expire(tower);
        if (!IsDue(tower.FrozenUntil))
        {
            tower.NextSpawn += BattleRules.Step;
            return;
        }
        if (tower.Kind.Attack != null) fighters.Fight(tower);
        Works.Spawn(tower);
    }

    /// <summary>First all strike who can, then the others walk.</summary>
    void Move(List<BattlePawn> units)
    {
        var walking = new List<BattlePawn>();
        foreach (var unit in units)
        {
            if (!unit.IsActive) continue;
            buffs.Expire(unit);
            unit.Velocity = default;
            if (!IsDue(unit.FrozenUntil)) continue;
            if (!fighters.Fight(unit)) walking.Add(unit);
            else walkers.Stop(unit);
            fighters.Charge(unit);
        }
        walking.ForEach(walkers.Walk);
    }

    void Populate(MapData map)
    {
        var places = map.Entities.Select((entry, index) => (Entry: entry, Cell: Field.Grid.GetPosition(index))).Where(place => place.Entry != 0);
        foreach (var (entity, cell) in places.Select(place => (map.EntityIds[place.Entry - 1], place.Cell)).OrderBy(place => place.Item1.Order))
        {
            var side = entity.Faction == FactionEnum.Neutral ? null : Sides[(int)entity.Faction - 1];
            var tower = new BattleTower(NextEntityId(), Content.Kind(entity.Id.Value!, side?.Contender.NexusLevel ?? 1), side, cell, Field.Grid);
            Field.Place(tower);
            Works.Activate(tower, settings.startDelay);
            if (side == null) neutralTowers.Add(tower);
            else side.Towers.Add(side.Nexus = tower);
        }
        foreach (var side in Sides) side.Mana = settings.startMana;
    }
}
