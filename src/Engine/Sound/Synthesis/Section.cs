namespace Engine.Synthesis;

/// <summary>Some bars of music, each closed by "|". A part that is shorter than its section starts over.</summary>
sealed record Section(Dictionary<string, string[]> Parts, string[]? Chords = null)
{
    public int Length => Parts.Values.Append(Chords ?? []).Max(lines => Bars(lines).Length);

    /// <summary>
    /// The signs of a bar share its time: "F5" is a note, "2" the second note of the bar's chord, "123" the whole chord,
    /// "-" holds on, "." is silent.
    /// </summary>
    public IEnumerable<Note> Read(int length, int beats)
    {
        string[][] chords = Bars(Chords ?? []);
        foreach (var (voice, lines) in Parts)
        {
            string[][] bars = Bars(lines);
            for (int bar = 0; bar < length; bar++)
            {
                string[] signs = bars[bar % bars.Length];
                float share = (float)beats / signs.Length;
                for (int i = 0; i < signs.Length; i++)
                {
                    if (signs[i] is "." or "-") continue;
                    int held = signs.Skip(i + 1).TakeWhile(sign => sign == "-").Count();
                    foreach (string pitch in Pitches(signs[i], bar))
                        yield return new(voice, pitch, bar * beats + i * share, (1 + held) * share);
                }
            }
        }

        IEnumerable<string> Pitches(string sign, int bar) =>
            char.IsDigit(sign[0]) ? sign.Select(digit => chords[bar % chords.Length][digit - '1']) : [sign];
    }

    static string[][] Bars(string[] lines) =>
        [.. string.Concat(lines).Split('|', StringSplitOptions.RemoveEmptyEntries).Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries))];
}
