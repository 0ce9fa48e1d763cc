/*
 * Runs a battle step by step without a server or client and records what each side is told. The
 * constructor opens a feed for both sides and takes the first steps. Build and Send then place
 * towers and pawns directly, and Run or RunUntil moves time on. Both go through Listen, which
 * collects the messages that Heard later filters.
 */
using Halden.Combat.Maps;
using Halden.Data.Settings;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Content;

namespace Tests;

/// <summary>A battle that a test sets up as it needs it, on the simplest map and with mana for everything.</summary>
sealed class Arena
{
    /// <summary>
    /// Loaded once for each thread and shared by its arenas, so tests on different threads never
    /// use the same content.
    /// </summary>
    static readonly ThreadLocal<BattleContent> Content = new(() =>
        new(new GameContent(new DataParser())));

    readonly Dictionary<Side, PlayerFeed> feeds;
    readonly List<(Side Side, double Time, IData Message)> heard = [];

    public Arena(string below = "relay", string map = "playroom", int mana = 1000, int seconds = 170, int cardLevel = 1)
    {
        var settings = new MatchSettingsData { matchDuration = seconds, startDelay = 0, startMana = mana, maxMana = mana };
        Battle = new(Content.Value!, map, settings, 1, Player(1, below, cardLevel), Player(2, "relay"));
        // Opened before the first step, so nothing that is said from then on is missed.
        feeds = Battle.Sides.ToDictionary(side => side, Battle.OpenFeed);
        Run(0.1);
    }

    public Battle Battle { get; }
    public Side Below => Battle.Sides[0];
    public Side Above => Battle.Sides[1];

    public static BattleContent Cards => Content.Value!;
    public static Contender Player(long id, string deck, int cardLevel = 1) => new(id, deck.Split(' '), 1, _ => cardLevel);

    /// <summary>Puts up a tower, whatever the player holds, and waits until it works.</summary>
    public BattleTower Build(Side side, string card, int x, int y, BattleTower? parent = null)
    {
        Battle.CardPlay.Place(side, Cards.Stats(card, 1), new(x, y), parent ?? side.Nexus);
        var tower = Battle.Field.TowerAt(new(x, y))!;
        while (!tower.IsActive) Run(0.1);
        return tower;
    }

    /// <summary>Three pawns of the lower player, one for each lane.</summary>
    public BattlePawn[] Send(string unit, int x, int y)
    {
        for (int i = 0; i < 3; i++) Battle.Production.SpawnPawn(Below, Cards.Stats(unit, 1), new(x, y), null);
        // Relies on new pawns being added at the end of the list.
        return [.. Below.Pawns.TakeLast(3)];
    }

    public void Run(double seconds)
    {
        Listen();
        // The margin of 0.05 keeps rounding in the sum of the steps from adding one more. A battle
        // with a result is not stepped further.
        for (double end = Battle.Now + seconds; Battle.Now < end - 0.05 && Battle.Result == null;)
        {
            // Listening after every step gives each message the time of its own step, and not that
            // of the end of the run.
            Battle.Step();
            Listen();
        }
    }

    public void RunUntil(Func<bool> happened)
    {
        while (!happened())
        {
            // If the battle ends before the event happens, the test fails here and does not wait
            // for ever.
            Assert.Null(Battle.Result);
            Run(0.1);
        }
    }

    /// <summary>What a player has heard, with the times.</summary>
    public IEnumerable<(double Time, T Message)> Heard<T>(Side side)
    {
        Listen();
        return heard.Where(item => item.Side == side && item.Message is T).Select(item => (item.Time, (T)item.Message));
    }

    void Listen()
    {
        foreach (var (side, feed) in feeds) heard.AddRange(feed.Take().Select(message => (side, Battle.Now, message)));
    }
}
