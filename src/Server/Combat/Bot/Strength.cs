namespace Server.Combat.Bot;

/// <summary>How well the server's own player plays.</summary>
/// <param name="Pause">Seconds between two thoughts.</param>
/// <param name="Tries">Places tried for each tower.</param>
/// <param name="Error">How far it misjudges, up or down, as a share.</param>
/// <param name="Favourites">How many of the cards that are known to be good it puts into its deck; the rest is drawn.</param>
sealed record Strength(double Pause, int Tries, double Error, int Favourites)
{
    public static readonly Strength Beginner = new(3.5, 3, 0.6, 6);
    public static readonly Strength Player = new(0.7, 12, 0.25, 4);
    public static readonly Strength Master = new(0.4, 40, 0.15, 16);

    /// <summary>Seconds of play in which it does nothing.</summary>
    public double Waits { get; init; }
    public Weights Weights { get; init; } = Weights.Default;

    public static Strength At(int rating) => rating < 100 ? Against(rating) : rating < 450 ? Beginner : rating < 1350 ? Player : Master;

    /// <summary>A newcomer finds his way first. His opponent is in no hurry, but with each match that he wins it plays faster.</summary>
    static Strength Against(int newcomer) => Beginner with { Pause = 14 - newcomer / 10d, Waits = 20 };
}
