using Engine.Synthesis;

namespace Engine;

/// <summary>
/// Plays one song at a time out of the playlists, and steps back while something important is heard.
/// A song is made when it is asked for, beside the game, and begins as soon as it is ready.
/// </summary>
public sealed class Music
{
    const float fade = .5f, cut = .03f, ducked = .5f, secondsDown = .1f, secondsUp = .6f;

    readonly Lock gate = new();
    readonly AutoResetEvent asked = new(false);
    readonly List<Voice> voices = [];
    volatile Score? score;
    (string? Name, short[] Samples) made = (null, []);
    string? playlist, wanted;
    Voice? current;
    float heard = 1;

    public float Volume { get; set; } = 1;
    public bool IsReady => score != null;

    /// <summary>False when nothing was asked for, or when its last round is over.</summary>
    public bool IsPlaying => wanted != null && current is not { IsOver: true };

    /// <summary>Plays a song of a list, any or a named one. One that is playing goes on; another of the same list follows at the next bar.</summary>
    public void Play(string playlist, string? song = null)
    {
        if (score == null) return;
        song ??= Random.Shared.GetItems(score.Playlists[playlist], 1)[0];
        if (!score.Songs.ContainsKey(song)) throw new KeyNotFoundException($"There is no song \"{song}\".");
        lock (gate)
        {
            if (song == wanted && IsPlaying) return;
            if (playlist != this.playlist) End(fade);
            this.playlist = playlist;
            wanted = song;
            if (made.Name == song) Begin(song);
            else asked.Set();
        }
    }

    public void Stop()
    {
        lock (gate)
        {
            End(fade);
            wanted = null;
        }
    }

    /// <summary>Makes songs for as long as the program runs.</summary>
    internal void Make(Score score)
    {
        this.score = score;
        while (asked.WaitOne())
        {
            if (wanted is not { } song) continue;
            short[] samples = score.Songs[song].Record(score).ToSamples();
            lock (gate)
            {
                made = (song, samples);
                if (song == wanted) Begin(song);
            }
        }
    }

    internal void Mix(Span<float> stereo, bool isDucked)
    {
        float wish = Volume * (isDucked ? ducked : 1), time = (1 - ducked) * stereo.Length / 2 / Recording.Rate;
        float next = Math.Clamp(wish, heard - time / secondsDown, heard + time / secondsUp);
        lock (gate)
        {
            foreach (var voice in voices) voice.Mix(stereo, heard, next);
            voices.RemoveAll(static voice => voice.IsOver);
        }
        heard = next;
    }

    void Begin(string name)
    {
        var song = score!.Songs[name];
        int pause = current?.UntilNextBar ?? 0;
        End(cut, pause);
        current = new(made.Samples, rounds: song.Rounds) { Wait = pause, Rest = (int)(song.Rest * Recording.Rate), Bar = (int)(song.Bar * Recording.Rate) };
        voices.Add(current);
    }

    void End(float seconds, int after = 0)
    {
        current?.FadeOut(seconds, after);
        current = null;
    }
}
