namespace Server.Combat;

/// <param name="Winner">None for a draw.</param>
sealed record BattleResult(Side? Winner, BattleEnd Reason)
{
    /// <summary>None while the fight goes on.</summary>
    public static BattleResult? Judge(Battle battle)
    {
        var standing = Array.FindAll(battle.Sides, side => side.Nexus.IsAlive);
        if (standing.Length < 2) return new(standing.SingleOrDefault(), BattleEnd.Nexus);
        return battle.TimeLeft > 0 ? null : AtTime(battle);
    }

    /// <summary>As if the time were up.</summary>
    public static BattleResult AtTime(Battle battle) => new(Better(battle.Sides[0], battle.Sides[1]), BattleEnd.Time);

    /// <summary>Who lost fewer thirds of his castle, else who has more of it left in whole percent.</summary>
    static Side? Better(Side one, Side other) =>
        (one.Nexus.Flags, -Percent(one)).CompareTo((other.Nexus.Flags, -Percent(other))) switch { < 0 => one, > 0 => other, _ => null };

    static int Percent(Side side) => (int)MathF.Round(100 * side.Nexus.Health / side.Nexus.Kind.MaxHealth);
}

enum BattleEnd
{
    Nexus = 1,
    Time = 2,
    Left = 3
}
