namespace Engine.Synthesis;

/// <summary>Sections one after another; those joined by a plus sound together. The end leads back to the start.</summary>
/// <param name="Rounds">After so many it rests for some seconds and is over; 0 goes on for ever.</param>
sealed record Song(float Tempo, int Beats, string Order, float Loudness, float Room, float Echo, int Rounds = 0, float Rest = 0)
{
    /// <summary>Seconds.</summary>
    public float Bar => 60 / Tempo * Beats;

    public Recording Record(Score score)
    {
        float beat = 60 / Tempo, end = 0;
        var notes = new List<Note>();
        foreach (string step in Order.Split(' '))
        {
            var sections = step.Split('+').Select(name => score.Sections[name]).ToList();
            int bars = sections.Max(section => section.Length);
            notes.AddRange(sections.SelectMany(section => section.Read(bars, Beats)).Select(note => note with { Start = end + note.Start }));
            end += bars * Beats;
        }

        // Equal notes are played once and mixed in wherever they stand.
        var sounds = notes.Select(note => note with { Start = 0 }).Distinct()
            .ToDictionary(note => note, note => score.Voices[note.Voice].Play(Pitch.Hertz(note.Pitch), note.Length * beat, new Random(1)));
        var strikes = notes.Select(note => new Strike(sounds[note with { Start = 0 }], note.Start * beat,
            score.Voices[note.Voice].Volume + Accent(note.Start), score.Voices[note.Voice].Pan));

        // The room hears the song once before, so that the start holds the echo of the end.
        var room = new Room(Echo);
        return new Recording(strikes, end * beat).Place(room, 0).Place(room, Room).Level(Loudness, end * beat);
    }

    /// <summary>Decibels: the first beat of a bar is the strongest, what falls between the beats the softest.</summary>
    float Accent(float start) => start % Beats == 0 ? 0 : start % 1 == 0 ? -1.5f : -3;
}
