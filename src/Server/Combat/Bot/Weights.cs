namespace Server.Combat.Bot;

/// <summary>What the server's player holds to be how important, in mana. The numbers come out of some ten thousand matches against itself.</summary>
sealed record Weights
{
    public static readonly Weights Default = new();

    /// <summary>Sends its pawns together and by the least guarded way, pushes ahead, and throws no mana at mere scratches.</summary>
    public static readonly Weights Planning = new()
    {
        Lanes = 0.6,
        Buildings = 0.95,
        Siege = 0.35,
        GuardUnderFire = 0.4,
        Spawner = 2.05,
        OtherSpawners = 0.03,
        SpawnerAhead = -0.03,
        ShortMarch = 0.03,
        GuardedMarch = 0.14,
        Company = 0.17,
        Post = 1.4,
        Harm = 0.25,
        Kill = 0.7,
        HitNexus = 7,
        Protect = 0.95,
        Drop = 1.25,
        Price = 0.08,
        Patience = 0.65,
    };

    // Towers that shoot
    public double Lanes { get; init; } = 0.5;
    public double Foes { get; init; } = 0.4;
    public double Buildings { get; init; } = 0.59;
    public double Siege { get; init; } = 0.79;
    public double GuardUnderFire { get; init; } = 0.3;

    // Towers that send pawns
    public double Spawner { get; init; } = 1.73;
    public double OtherSpawners { get; init; } = 0.1;
    public double SpawnerAhead { get; init; } = 0.04;
    public double SpawnerOnPath { get; init; } = 0.21;
    public double SpawnerUnderFire { get; init; } = 0.33;
    public double SpawnerInNeed { get; init; } = 0.25;
    public double ShortMarch { get; init; }
    public double GuardedMarch { get; init; }
    public double Company { get; init; }

    // Towers that give mana
    public double ManaGain { get; init; } = 0.38;
    public double OtherSources { get; init; } = 0.42;
    public double SourceAhead { get; init; } = 0.03;
    public double SourceUnderFire { get; init; } = 0.5;
    public double SourceInNeed { get; init; } = 0.29;

    // Posts that open ground
    public double Post { get; init; } = 0.86;
    public double PostAhead { get; init; } = 0.41;
    public double PostUnderFire { get; init; } = 0.46;
    public double PostLate { get; init; } = 0.28;
    public double PostForemost { get; init; } = 0.39;

    // Towers that help others, and those that only stand
    public double MendedTower { get; init; } = 0.34;
    public double DrummedSpawner { get; init; } = 0.36;
    public double HelperUnderFire { get; init; } = 0.29;
    public double Wall { get; init; } = 0.28;
    public double WallInNeed { get; init; } = 0.36;
    public double WallAhead { get; init; } = 0.25;
    public double Well { get; init; } = 0.55;

    // Spells
    public double Harm { get; init; } = 0.5;
    public double Kill { get; init; } = 1.2;
    /// <summary>Counts only in the last minute: before that, a hurt nexus brings its player more mana.</summary>
    public double HitNexus { get; init; } = 5;
    public double Mend { get; init; } = 0.5;
    public double Protect { get; init; } = 0.7;
    public double Haste { get; init; } = 0.15;
    public double Slow { get; init; } = 0.36;
    public double Freeze { get; init; } = 0.05;
    public double FreezeInFight { get; init; } = 0.5;
    public double Drop { get; init; } = 0.9;
    public double DropUnderFire { get; init; } = 0.24;

    /// <summary>What each mana of a card's cost takes off its value.</summary>
    public double Price { get; init; }
    /// <summary>What is worth less waits, unless the mana would overflow.</summary>
    public double Patience { get; init; } = 0.8;
}
