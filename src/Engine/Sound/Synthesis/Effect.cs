namespace Engine.Synthesis;

/// <summary>A short sound, put together from layers.</summary>
sealed record Effect
{
    /// <summary>Decibels louder than the family.</summary>
    public float Volume { get; init; }

    /// <summary>How loud the room's echo is.</summary>
    public float Room { get; init; } = .15f;

    /// <summary>Seconds after its start in which the sound is not started again: a crowd sounds like one.</summary>
    public float Pause { get; init; } = .05f;

    /// <summary>Not heard when another sound of its family begins at the same moment: one of them is enough.</summary>
    public bool Yields { get; init; }

    /// <summary>False for a sound that leaves the music alone though its family does not.</summary>
    public bool Ducks { get; init; } = true;
    public Layer[] Layers { get; init; } = [];

    /// <summary>Takes differ a little, as no two blows are alike.</summary>
    public Recording Record(float loudness, int take)
    {
        const float echo = .5f, moment = .2f;
        var random = new Random(take);
        var strikes = Layers.SelectMany(layer => layer.Strikes(random)).ToList();
        float end = strikes.Max(strike => strike.At + (float)strike.Sound.Length / Recording.Rate);
        return new Recording(strikes, end + echo).Place(new Room(echo), Room).Level(loudness + Volume, moment).Trim();
    }
}
