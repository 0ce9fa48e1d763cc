namespace Engine.Synthesis;

/// <summary>Notes as musicians write them: "A4" is 440 Hz, "Bb3" and "F#5" stand beside the white keys.</summary>
static class Pitch
{
    const string Keys = "C D EF G A B";

    public static float Hertz(string note)
    {
        int semitone = Keys.IndexOf(note[0]) + note.Count(c => c == '#') - note.Count(c => c == 'b');
        int octave = note[^1] - '0';
        return 440 * Interval(semitone - Keys.IndexOf('A') + 12 * (octave - 4));
    }

    /// <summary>The factor by which a frequency grows over a number of semitones.</summary>
    public static float Interval(float semitones) => MathF.Pow(2, semitones / 12);
}
