using Halden.Common;

namespace Server.Combat;

/// <summary>One player's half of the battle.</summary>
sealed class Side
{
    public Side(int faction, Contender contender, Random random)
    {
        Faction = faction;
        Contender = contender;
        var deck = contender.Deck.ToArray();
        random.Shuffle(deck);
        Hand = new(deck);
    }

    /// <summary>1 starts at the low end of the map, 2 at the high one.</summary>
    public int Faction { get; }
    public bool IsTurned => Faction == 2;
    public Contender Contender { get; }
    public PlayerId Player => Contender.Player;
    public Side Other { get; set; } = null!;

    /// <summary>How its pawns get to the other nexus.</summary>
    public NexusPaths Paths { get; set; } = null!;
    public Hand Hand { get; }
    public int Mana { get; set; }
    public BattleTower Nexus { get; set; } = null!;
    /// <summary>In the order in which they were built, the nexus first.</summary>
    public List<BattleTower> Towers { get; } = [];
    public List<BattlePawn> Pawns { get; } = [];

    public IEnumerable<BattleEntity> Entities => Pawns.Concat<BattleEntity>(Towers);
}
