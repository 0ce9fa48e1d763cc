using Halden.Common;

namespace Server.Combat;

/// <summary>One player's half of the battle.</summary>
sealed class Side
{
    public Side(int faction, Contender contender, Random random)
    {
        Faction = faction;
        Contender = contender;
        string[] deck = contender.Deck.ToArray();
        if (contender.IsDeckShuffled) random.Shuffle(deck);
        Hand = new(deck);
    }

    /// <summary>1 starts at the low end of the map, 2 at the high one.</summary>
    public int Faction { get; }
    public bool IsTurned => Faction == 2;
    public Contender Contender { get; }
    public PlayerId Player => Contender.Player;
    public Side Other { get; set; } = null!;

    public Hand Hand { get; }
    /// <summary>A tower beside the hand, to be built once and for nothing.</summary>
    public string? BonusCard { get; set; }
    public int Mana { get; set; }
    /// <summary>A cheat: nothing of this side takes damage.</summary>
    public bool IsInvulnerable { get; set; }
    /// <summary>The enemy of a siege has none.</summary>
    public BattleTower Nexus { get; set; } = null!;
    /// <summary>In the order in which they were built, the nexus first.</summary>
    public List<BattleTower> Towers { get; } = [];
    public List<BattlePawn> Pawns { get; } = [];

    public IEnumerable<BattleEntity> Entities => Pawns.Concat<BattleEntity>(Towers);
}
