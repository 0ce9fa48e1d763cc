namespace Server.Combat.Bot;

/// <summary>How well the server's own player plays.</summary>
/// <param name="Pause">Seconds between two thoughts.</param>
/// <param name="Tries">Places tried for each tower.</param>
/// <param name="Error">How far it misjudges, up or down, as a share.</param>
sealed record Strength(double Pause, int Tries, double Error)
{
    public static readonly Strength Beginner = new(3.5, 3, 0.6);
    public static readonly Strength Player = new(0.7, 12, 0.25);
    public static readonly Strength Master = new(0.4, 40, 0.15) { Weights = Weights.Planning };
    /// <summary>Plans like the master, but is slower and errs more.</summary>
    static readonly Strength apprentice = new(1.5, 12, 0.35) { Weights = Weights.Planning };

    public Weights Weights { get; init; } = Weights.Default;

    public static Strength At(int rating) => rating switch
    {
        // Whoever has fallen to no rating at all must still meet somebody whom he can beat.
        < 250 => Beginner with { Pause = double.Lerp(6, Beginner.Pause, rating / 250d) },
        < 700 => Beginner.GrownTo(Player, (rating - 250) / (700d - 250)),
        < 1750 => Player,
        < 4000 => apprentice.GrownTo(Master, (rating - 1750) / (4000d - 1750)),
        _ => Master,
    };

    /// <param name="share">Of the way to the other strength.</param>
    Strength GrownTo(Strength other, double share) => this with
    {
        Pause = double.Lerp(Pause, other.Pause, share),
        Tries = (int)double.Lerp(Tries, other.Tries, share),
        Error = double.Lerp(Error, other.Error, share),
    };
}
