namespace Server.Combat;

/// <param name="Winner">None for a draw.</param>
sealed record BattleResult(Side? Winner, BattleEnd Reason)
{
    /// <summary>The result of a duel whose time is up now.</summary>
    public static BattleResult AtTime(Battle battle) => new(Better(battle.Sides[0], battle.Sides[1]), BattleEnd.Time);

    /// <summary>The side whose nexus lost fewer flags, else the one whose nexus has more health in whole percent.</summary>
    static Side? Better(Side one, Side other) => Losses(one).CompareTo(Losses(other)) switch { < 0 => one, > 0 => other, _ => null };

    static (int, int) Losses(Side side) => (side.Nexus.Flags, -Percent(side));

    static int Percent(Side side) => (int)MathF.Round(100 * side.Nexus.Health / side.Nexus.Stats.MaxHealth);
}

enum BattleEnd
{
    Nexus = 1,
    Time = 2,
    Left = 3
}
