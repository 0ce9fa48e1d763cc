/*
 * Checks the mixing of sounds and music by measuring the mixed samples instead of listening. The
 * constructor writes a small set of tones, sounds and songs into a temporary folder, loads it on
 * another thread and waits until the music is ready. A test then plays something by name and calls
 * Hear, which mixes tenths of a second and turns the last one into a number of tones. Time passes
 * for the mixer only through Hear, so a test's seconds are mixed ones, not those of the clock. The
 * last test reads the game's real sound files instead.
 */
using Engine;
using Halden.Common;
using Halden.Services.Audio;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Logging;

namespace Tests;

/// <summary>Sounds and songs are even tones here, so that their loudness tells what is heard.</summary>
public sealed class SoundTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("sounds");
    readonly Sounds sounds = new();
    /// <summary>
    /// Seconds mixed so far, moved on by Hear.
    /// </summary>
    double time;

    public SoundTests()
    {
        void Write(string name, string json) => File.WriteAllText(Path.Combine(folder.FullName, name), json);
        const string layers = """ "room": 0, "layers": [{ "like": "even", "length": 1 }] """;
        Write("tones.json", """{ "even": { "partials": [[1, 1, 0]] } }""");
        // Each sound is one second long. The fanfare is so much quieter than the plain family that
        // it hardly adds to a measurement and shows itself by its effect on the music.
        Write("sounds.json", $$"""
            {
              "plain": { "loudness": -20, "voices": 2, "takes": 1, "sounds": {
                "a": { {{layers}} }, "b": { {{layers}} }, "c": { {{layers}} }, "click": { "yields": true, {{layers}} } } },
              "important": { "loudness": -60, "voices": 2, "takes": 1, "ducks": true, "sounds": { "fanfare": { {{layers}} } } }
            }
            """);
        // Four beats at tempo 60 make a bar of 4 seconds. The song "faster" is quiet enough to
        // read below .2, so a change to it can be told from "fast", which reads 1.
        Write("music.json", """
            {
              "playlists": { "MainMenu": ["calm"], "Battle": ["fast"] },
              "songs": {
                "calm": { "tempo": 60, "beats": 4, "order": "tune", "loudness": -20, "room": 0, "echo": 1, "rounds": 1, "rest": 1 },
                "fast": { "tempo": 60, "beats": 4, "order": "tune", "loudness": -20, "room": 0, "echo": 1 },
                "faster": { "tempo": 120, "beats": 4, "order": "tune", "loudness": -40, "room": 0, "echo": 1 }
              },
              "voices": { "voice": { "like": "even" } },
              "sections": { "tune": { "parts": { "voice": ["A4 - - - |"] } } }
            }
            """);
        new Thread(() => sounds.Load(folder.FullName)) { IsBackground = true }.Start();
        Assert.True(SpinWait.SpinUntil(() => sounds.Music.IsReady, 10000));
    }

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>Lets time go by and returns how many tones are heard then.</summary>
    double Hear(double seconds = .1)
    {
        const double one = .00715; // The energy of one tone.
        // 4410 frames of two channels, a tenth of a second at 44100 Hz.
        float[] tenth = new float[2 * 4410], music = new float[2 * 4410];
        // Stopping at .05 rather than 0 absorbs rounding: .3 gives three rounds, not a fourth for
        // a tiny remainder.
        for (double left = seconds; left > .05; left -= .1, time += .1)
        {
            sounds.Mix(tenth);
            sounds.MixMusic(music);
        }
        // Energy grows with the square of the amplitude, so the root gives the count: two tones
        // together have .0286 per frame, which is 4 times one, and the root is 2.
        return Math.Sqrt(tenth.Zip(music, (sound, music) => (sound + music) * (sound + music)).Sum() / (tenth.Length / 2) / one);
    }

    void AwaitMusic() => Assert.True(SpinWait.SpinUntil(() => Hear() > .5, 10000));

    [Fact]
    public void Crowds_are_thinned_out()
    {
        sounds.Play("a");
        sounds.Play("a");
        // The same sound asked for twice at one moment is heard once. A tenth later it may join
        // the first.
        Assert.Equal(1, Hear(), .05);
        sounds.Play("a");
        Assert.Equal(2, Hear(), .05);
        sounds.Play("b");
        sounds.Play("c");
        // This tenth is not measured, because the voices change in it. Afterwards the family is
        // back at its limit of two.
        Hear();
        Assert.Equal(2, Hear(), .05);
        Assert.Equal(0, Hear(1.5));
        sounds.Play("click");
        sounds.Play("a");
        Hear();
        // The family has room for two voices, yet the click gives way to the other sound.
        Assert.Equal(1, Hear(), .05);
    }

    [Fact]
    public void Music_steps_back_for_what_is_important()
    {
        sounds.Music.Play("Battle");
        AwaitMusic();
        Assert.Equal(1, Hear(), .05);
        sounds.Play("fanfare");
        Assert.Equal(.5, Hear(.3), .05);
        Assert.Equal(1, Hear(2.5), .05);
    }

    [Fact]
    public void Songs_change_at_a_bar_and_lists_at_once()
    {
        sounds.Music.Play("Battle");
        AwaitMusic();
        double start = time;
        sounds.Music.Play("Battle", "faster");
        Assert.True(SpinWait.SpinUntil(() => Hear() < .2, 10000));
        // The remainder is taken to the nearest bar, so a change slightly early or late passes:
        // 4.1 seconds give .1 and 3.9 give -.1.
        Assert.Equal(0, Math.IEEERemainder(time - start, 4), .25);
        sounds.Music.Play("MainMenu");
        AwaitMusic();
        Assert.Equal(1, Hear(1), .05);
        // About 4.6 seconds in, the song's one bar is over, but its rest still counts as playing.
        // At about 5.6 that has ended too.
        Assert.Equal(0, Hear(3.5));
        Assert.True(sounds.Music.IsPlaying);
        Hear(1);
        Assert.False(sounds.Music.IsPlaying);
    }

    [Fact]
    public void Switches_and_lockers_silence_the_music()
    {
        var audio = new AudioController(sounds, new Preferences(new PlayerFolder(folder.FullName))) { EnableMusic = false };
        audio.PlayMusic(AudioListEnum.Battle);
        Assert.False(sounds.Music.IsPlaying);
        // The list asked for while the music was off is remembered and starts now.
        audio.EnableMusic = true;
        AwaitMusic();
        audio.SetLocker(this);
        // Lockers are counted even for the same owner, so a single removal below leaves the music
        // silent.
        audio.SetLocker(this);
        audio.PlayMusic(AudioListEnum.Battle);
        Assert.Equal(0, Hear(1));
        audio.RemoveLocker(this);
        Assert.Equal(0, Hear(1));
        audio.RemoveLocker(this);
        Assert.True(Hear(2) > 0);

        audio.EnableMusic = audio.EnableSound = false;
        Hear(1);
        audio.PlaySound("a");
        Assert.Equal(0, Hear());
    }

    [Fact]
    public void An_unknown_name_is_reported_once()
    {
        int lines = 0;
        void Hear(string text, string trace, ConsoleLineKind kind) => lines++;
        EngineConsole.Received += Hear;
        sounds.Play("nothing");
        sounds.Play("nothing");
        // The event is static: a handler left on it would go on counting the lines of other tests.
        EngineConsole.Received -= Hear;
        Assert.Equal(1, lines);
    }

    [Fact]
    public void Every_name_that_the_game_knows_has_its_sound()
    {
        static JObject Read(string name) => JObject.Parse(File.ReadAllText(Assets.PathOf($"sounds/{name}.json")));
        var effects = Read("sounds").Values().SelectMany(family => ((JObject)family["sounds"]!).Properties()).Select(sound => sound.Name).ToHashSet();
        var named = typeof(AudioConstant).GetFields()
            .Where(field => !field.Name.StartsWith("enable", StringComparison.Ordinal))
            .Select(field => (string)field.GetRawConstantValue()!);
        // One direction only: a sound that no constant names is allowed. The playlists below must
        // match the enum's names exactly, in the same order.
        Assert.Empty(named.Except(effects));
        Assert.Equal(Enum.GetNames<AudioListEnum>(), ((JObject)Read("music")["playlists"]!).Properties().Select(list => list.Name));
    }
}
