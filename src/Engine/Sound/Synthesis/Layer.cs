namespace Engine.Synthesis;

/// <summary>A tone and the moments at which it is struck. All times are seconds.</summary>
sealed record Layer : Tone
{
    /// <summary>Struck in turn, from the front again when there are more strikes than notes.</summary>
    public string Notes { get; init; } = "A4";
    public int Times { get; init; }
    public float At { get; init; }
    public float Every { get; init; }

    /// <summary>When the tone is released; 0 lets it ring out.</summary>
    public float Length { get; init; }

    /// <summary>From strike to strike the pauses grow by this factor and the volume by so many decibels.</summary>
    public float Pace { get; init; } = 1;
    public float Swell { get; init; }

    /// <summary>How late a strike may come, and how far it may stray to the sides.</summary>
    public float Late { get; init; }
    public float Wide { get; init; }

    public IEnumerable<Strike> Strikes(Random random)
    {
        string[] notes = Notes.Split(' ');
        float at = At, pause = Every;
        for (int i = 0; i < Math.Max(Times, notes.Length); i++)
        {
            float late = Late * random.NextSingle(), aside = Wide * (2 * random.NextSingle() - 1);
            yield return new(Play(Pitch.Hertz(notes[i % notes.Length]), Length, random), at + late, Volume + i * Swell, Pan + aside);
            at += pause;
            pause *= Pace;
        }
    }
}
