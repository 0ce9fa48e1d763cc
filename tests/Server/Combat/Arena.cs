using Halden.Combat.Maps;
using Halden.Data.Settings;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Content;

namespace Tests;

/// <summary>A battle that a test sets up as it needs it, on the simplest map and with mana for everything.</summary>
sealed class Arena
{
    static readonly ThreadLocal<BattleContent> Content = new(() =>
        new(new GameContent(new DataParser())));

    readonly Dictionary<Side, PlayerFeed> views;
    readonly List<(Side, double, IData)> news = [];

    public Arena(string below = "relay", string map = "playroom", int mana = 1000, int seconds = 170)
    {
        Battle = new(Content.Value!, map, new() { matchDuration = seconds, startDelay = 0, startMana = mana, maxMana = mana }, 1, Player(1, below), Player(2, "relay"));
        views = Battle.Sides.ToDictionary(side => side, Battle.Watch);
        Run(0.1);
    }

    public Battle Battle { get; }
    public Side Below => Battle.Sides[0];
    public Side Above => Battle.Sides[1];

    public static BattleContent Cards => Content.Value!;
    public static Contender Player(long id, string deck) => new(id, deck.Split(' '), 1, _ => 1);

    /// <summary>Puts up a tower, whatever the player holds, and waits until it works.</summary>
    public BattleTower Build(Side side, string card, int x, int y, BattleTower? feeder = null)
    {
        Battle.Orders.Place(side, Cards.Kind(card, 1), new(x, y), feeder ?? side.Nexus);
        var tower = Battle.Field.TowerAt(new(x, y))!;
        while (!tower.IsActive) Run(0.1);
        return tower;
    }

    public void Run(double seconds)
    {
        Listen();
        for (var end = Battle.Now + seconds; Battle.Now < end - 0.05 && Battle.Result == null;)
        {
            Battle.Step();
            Listen();
        }
    }

    public void RunUntil(Func<bool> happened)
    {
        while (!happened())
        {
            Assert.Null(Battle.Result);
            Run(0.1);
        }
    }

    /// <summary>What a player has heard, with the times.</summary>
    public IEnumerable<(double Time, T Message)> Heard<T>(Side side)
    {
        Listen();
        return news.Where(item => item.Item1 == side && item.Item3 is T).Select(item => (item.Item2, (T)item.Item3));
    }

    void Listen()
    {
        foreach (var (side, view) in views) news.AddRange(view.Take().Select(message => (side, Battle.Now, message)));
    }
}
