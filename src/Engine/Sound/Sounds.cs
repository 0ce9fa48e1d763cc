using Engine.Synthesis;
using Quillfen.Stratum.Logging;

namespace Engine;

/// <summary>Plays sounds by name. They are made by <see cref="Load"/>, beside the game, and mixed when the sound card needs more.</summary>
public sealed class Sounds
{
    // A sound that gives way ends softly, as a cut clicks.
    const float cut = .01f, masterVolume = .8f, widest = .3f;

    readonly Lock gate = new();
    readonly List<(Sound Sound, Voice Voice)> voices = [];
    readonly HashSet<string> unknown = [];
    volatile Dictionary<string, Sound>? sounds;
    volatile bool isMusicDucked;
    long now;

    public Music Music { get; } = new();

    /// <summary>Makes all sounds out of their descriptions, then songs as they are wanted. It never returns, so it needs a thread of its own.</summary>
    public void Load(string folder)
    {
        var book = new SoundBook(folder);
        sounds = book.Families.Values
            .SelectMany(family => family.Sounds, (family, sound) => KeyValuePair.Create(sound.Key, new Sound(family, sound.Value)))
            .ToDictionary();
        foreach (var sound in sounds.Values) sound.Record();
        Music.Make(book.Score);
    }

    /// <param name="pan">The place on the field, from -1 (left) to 1 (right).</param>
    public void Play(string name, float pan = 0)
    {
        if (sounds == null) return;
        if (sounds.TryGetValue(name, out var sound)) Start(sound, Math.Clamp(pan, -1, 1) * widest);
        else if (unknown.Add(name)) EngineConsole.LogWarning($"There is no sound \"{name}\".");
    }

    /// <summary>The next moment of all sounds but the music: left and right in turn. It may run on a thread of its own.</summary>
    public void Mix(Span<float> stereo)
    {
        stereo.Clear();
        bool isDucked = false;
        lock (gate)
        {
            foreach (var (sound, voice) in voices)
            {
                voice.Mix(stereo, 1, 1);
                isDucked |= sound.Ducks;
            }
            voices.RemoveAll(static playing => playing.Voice.IsOver);
            now += stereo.Length / 2;
        }
        isMusicDucked = isDucked;
        Finish(stereo);
    }

    /// <summary>The same for the music.</summary>
    public void MixMusic(Span<float> stereo)
    {
        stereo.Clear();
        Music.Mix(stereo, isMusicDucked);
        Finish(stereo);
    }

    static void Finish(Span<float> stereo)
    {
        foreach (ref float sample in stereo) sample = Math.Clamp(masterVolume * sample, -1, 1);
    }

    void Start(Sound sound, float pan)
    {
        lock (gate)
        {
            if (sound.Start(now, pan) is not { } voice) return;
            var same = voices.FindAll(playing => playing.Sound.Family == sound.Family && !playing.Voice.IsFading);
            if (same.Count == sound.Family.Voices) same[0].Voice.FadeOut(cut);
            var together = same.FindAll(playing => playing.Voice.IsNew);
            if (sound.Yields && together.Count > 0) return;
            foreach (var (other, begun) in together)
                if (other.Yields) begun.FadeOut(cut);
            voices.Add((sound, voice));
        }
    }
}
