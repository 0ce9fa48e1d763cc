using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Settings;
using Server.Combat.Bot;
using Server.Combat.Modes;

namespace Server.Combat;

/// <summary>
/// One match, from the moment when its clock starts to its result, without connections or clocks of its own: requests and
/// steps go in, messages come out. The same seed and the same requests give the same match.
/// </summary>
sealed class Battle
{
    readonly Buffs buffs;
    readonly Attacks attacks;
    readonly PawnMovement movement;
    readonly NeutralTowers neutralTowers;
    readonly List<PlayerFeed> feeds = [];
    readonly List<Opponent> opponents = [];
    uint lastEntityId = BattleRules.FirstEntityId - 1;

    /// <param name="mode">Makes its mode; without it the battle is a <see cref="Duel"/>.</param>
    public Battle(
        BattleContent content, string mapId, MatchSettingsData settings, int seed, Contender below, Contender above,
        Func<Battle, BattleMode>? mode = null)
    {
        Content = content;
        Settings = settings;
        Seed = seed;
        Random = new(seed);
        Sides = [new(1, below, Random), new(2, above, Random)];
        (Sides[0].Other, Sides[1].Other) = (Sides[1], Sides[0]);
        var map = content.Map(mapId);
        Field = new(map, [below.Player, above.Player]);
        Mode = mode?.Invoke(this) ?? new Duel(this);
        buffs = new(this);
        PartRunner = new(this, buffs);
        HealthRules = new(this);
        Energy = new(this);
        CardPlay = new(this);
        attacks = new(this);
        movement = new(this);
        Production = new(this);
        neutralTowers = new(this);
        foreach (var side in Sides) side.Mana = Settings.startMana;
        if (Mode.UsesTowersOfMap) Populate(map);
        Mode.Begin();
    }

    /// <summary>What players may do.</summary>
    public CardPlay CardPlay { get; }
    public BattleContent Content { get; }
    public MatchSettingsData Settings { get; }
    public BattleMode Mode { get; }
    public int Seed { get; }
    public Random Random { get; }
    public Side[] Sides { get; }
    public Field Field { get; }
    public BattleSchedule Schedule { get; } = new();
    public PartRunner PartRunner { get; }
    public HealthRules HealthRules { get; }
    public Energy Energy { get; }
    public TowerProduction Production { get; }

    public int Steps { get; private set; }
    /// <summary>How many steps the delay at the start takes.</summary>
    public int StartSteps => (int)Math.Round(Settings.startDelay / BattleRules.Step);
    /// <summary>Seconds since the clock started.</summary>
    public double Now => Steps * BattleRules.Step;
    /// <summary>Whether a time has come. Sums of tenths are not exact: without a grain of tolerance much would come a step late.</summary>
    public bool IsDue(double time) => Now > time - 1e-6;
    /// <summary>Seconds of play; negative during the delay at the start.</summary>
    public double PlayTime => Now - Settings.startDelay;
    /// <summary>What the match's clock counts: the seconds of play, unless a developer has set it.</summary>
    public double ClockTime { get => PlayTime + field; set => field = value - PlayTime; }
    public double TimeLeft => Settings.matchDuration - ClockTime;
    public int MaxMana => Settings.maxMana;
    public BattleResult? Result { get; private set; }

    /// <summary>The server plays one of the sides.</summary>
    public bool HasOpponent => opponents.Count > 0;

    public IEnumerable<BattleTower> Towers => Sides.SelectMany(side => side.Towers).Concat(neutralTowers.All);

    public void Step()
    {
        if (Result != null) return;
        Steps++;
        if (PlayTime < 0) return;
        Schedule.Run(IsDue);
        Mode.Step();
        foreach (var side in SidesInTurn()) foreach (var tower in side.Towers) StepTower(tower);
        foreach (var side in SidesInTurn()) Production.GiveMana(side);
        neutralTowers.Step();
        StepPawns([.. SidesInTurn().SelectMany(side => side.Pawns)]);
        Result = Mode.Judge();
        if (Result == null) opponents.ForEach(opponent => opponent.Think());
    }

    /// <summary>None for the neutral faction.</summary>
    public Side? SideOf(FactionEnum faction) => faction == FactionEnum.Neutral ? null : Sides[(int)faction - 1];

    /// <summary>A tower that stands, finished, from the beginning.</summary>
    public void SetUp(BattleTower tower)
    {
        Field.Place(tower);
        Production.Activate(tower, Settings.startDelay);
        if (tower.Owner is not { } side)
        {
            neutralTowers.Add(tower);
            return;
        }
        side.Towers.Add(tower);
        if (tower.Stats.IsNexus) side.Nexus = tower;
    }

    /// <summary>Lets the server play one side.</summary>
    public void Join(Side side, Strength strength) => opponents.Add(new(this, side, strength));

    /// <summary>Ends the match by something else than the fight.</summary>
    public void End(BattleResult result) => Result ??= result;

    public EntityId NextEntityId() => new(++lastEntityId);

    /// <summary>The messages for one player, from now on.</summary>
    public PlayerFeed OpenFeed(Side side)
    {
        feeds.RemoveAll(feed => feed.Side == side);
        var feed = new PlayerFeed(side, Field.Grid) { KnownSpells = CardPlay.SpellCount };
        feeds.Add(feed);
        return feed;
    }

    public IEnumerable<BattleTower> NeutralTowers => neutralTowers.All;

    /// <summary>The side's own towers and the neutral ones that it holds.</summary>
    public IEnumerable<BattleTower> ManaSources(Side side) => side.Towers.Concat(neutralTowers.HeldBy(side));

    public void Broadcast(Action<PlayerFeed> enqueue) => feeds.ForEach(enqueue);

    /// <summary>By turns, so that neither side is always first.</summary>
    IEnumerable<Side> SidesInTurn() => Steps % 2 == 0 ? Sides : Sides.Reverse();

    void StepTower(BattleTower tower)
    {
        if (!tower.IsActive) return;
        buffs.Expire(tower);
        if (!IsDue(tower.FrozenUntil))
        {
            tower.NextSpawn += BattleRules.Step;
            return;
        }
        if (tower.Stats.Attack != null) attacks.Fight(tower);
        Production.Spawn(tower);
    }

    /// <summary>First the pawns with a target in reach attack, then the others walk.</summary>
    void StepPawns(List<BattlePawn> pawns)
    {
        var walking = new List<BattlePawn>();
        foreach (var pawn in pawns)
        {
            if (!pawn.IsActive) continue;
            buffs.Expire(pawn);
            pawn.Velocity = default;
            if (!IsDue(pawn.FrozenUntil)) continue;
            if (!attacks.Fight(pawn)) walking.Add(pawn);
            else movement.Stop(pawn);
            attacks.Charge(pawn);
        }
        walking.ForEach(movement.Walk);
    }

    void Populate(MapData map)
    {
        var places = map.Entities.Index()
            .Where(entry => entry.Item != 0)
            .Select(entry => (Entity: map.EntityIds[entry.Item - 1], Cell: Field.Grid.GetPosition(entry.Index)))
            .OrderBy(place => place.Entity.Order);
        foreach (var (entity, cell) in places)
        {
            var side = SideOf(entity.Faction);
            SetUp(new(NextEntityId(), Content.Stats(entity.Id.Value!, side?.Contender.NexusLevel ?? 1), side, cell, Field.Grid));
        }
    }
}
