namespace Server.Combat.Bot;

/// <summary>What the server's player holds to be how important, in mana.</summary>
sealed record Weights
{
    public static readonly Weights Default = new();

    // Towers that shoot
    public double Lanes { get; init; } = 0.5;
    public double Foes { get; init; } = 0.35;
    public double Buildings { get; init; } = 0.45;
    public double Siege { get; init; } = 0.9;
    public double GuardUnderFire { get; init; } = 0.35;

    // Towers that send units
    public double Spawner { get; init; } = 1.25;
    public double OtherSpawners { get; init; } = 0.12;
    public double SpawnerAhead { get; init; } = 0.02;
    public double SpawnerOnPath { get; init; } = 0.2;
    public double SpawnerUnderFire { get; init; } = 0.4;
    public double SpawnerInNeed { get; init; } = 0.25;
    public double SpawnerEarly { get; init; } = 0;

    // Towers that give mana
    public double ManaGain { get; init; } = 0.3;
    public double OtherSources { get; init; } = 0.5;
    public double SourceAhead { get; init; } = 0.05;
    public double SourceUnderFire { get; init; } = 0.5;
    public double SourceInNeed { get; init; } = 0.3;

    // Posts that open ground
    public double Post { get; init; } = 0.85;
    public double PostAhead { get; init; } = 0.35;
    public double PostUnderFire { get; init; } = 0.4;
    public double PostLate { get; init; } = 0.3;
    public double PostForemost { get; init; } = 0.4;

    // Towers that help others, and those that only stand
    public double MendedTower { get; init; } = 0.25;
    public double DrummedSpawner { get; init; } = 0.4;
    public double HelperUnderFire { get; init; } = 0.3;
    public double Wall { get; init; } = 0.3;
    public double WallInNeed { get; init; } = 0.3;
    public double WallAhead { get; init; } = 0.2;
    public double Well { get; init; } = 0.5;

    // Spells
    public double Harm { get; init; } = 0.96;
    public double Kill { get; init; } = 1.32;
    public double Mend { get; init; } = 0.96;
    public double Protect { get; init; } = 1.2;
    public double Haste { get; init; } = 0.144;
    public double Slow { get; init; } = 0.42;
    public double Freeze { get; init; } = 0.12;
    public double FreezeInFight { get; init; } = 0.72;
    public double Drop { get; init; } = 1.1;
    public double DropUnderFire { get; init; } = 0.25;

    /// <summary>What is worth less waits, unless the mana would overflow.</summary>
    public double Patience { get; init; } = 1;
}
