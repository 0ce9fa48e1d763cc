using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Synthesis;
using Quillfen.Stratum.Logging;
using Raylib_cs;
using static Raylib_cs.Raylib;

namespace Engine;

/// <summary>
/// Lets the game be heard. It opens beside the game, and without a sound card the game plays on silently.
/// No code of ours runs on the card's own thread, where a pause of the garbage collector would silence everything. So the
/// card is given what comes next: the music well ahead, and the other sounds just in time, as they answer clicks.
/// </summary>
public sealed class SoundCard : IDisposable
{
    readonly ManualResetEventSlim ended = new();
    readonly Thread player;

    public SoundCard(Sounds sounds, Loop loop) => player = Beside(loop, () =>
    {
        if (OperatingSystem.IsLinux()) QuietSystem();
        InitAudioDevice();
        if (!IsAudioDeviceReady()) return;
        Beside(loop, () => sounds.Load(Assets.PathOf("sounds")));
        Stream effects = new(.03, next => sounds.Mix(next)), music = new(.1, next => sounds.MixMusic(next));
        while (!ended.Wait(4))
        {
            effects.Fill();
            music.Fill();
        }
        CloseAudioDevice();
    });

    /// <summary>
    /// A card whose sound server has ended never closes, so the program waits only for a moment. It can't be opened anew
    /// either: the game stays silent until its next start. When a headset is unplugged, the sound server itself plays on elsewhere.
    /// </summary>
    public void Dispose()
    {
        ended.Set();
        player.Join(TimeSpan.FromSeconds(1));
    }

    /// <summary>Without a card the system's library fills the console with a page of errors. One line of ours says enough.</summary>
    static unsafe void QuietSystem()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out nint library) && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out nint setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static unsafe void Ignore(byte* file, int line, byte* function, int error, byte* format) { }

    static Thread Beside(Loop loop, Action work)
    {
        var thread = new Thread(() =>
        {
            try
            {
                work();
            }
            catch (Exception error)
            {
                loop.Post(static error => EngineConsole.LogException((Exception)error!), error);
            }
        })
        { IsBackground = true };
        thread.Start();
        return thread;
    }

    /// <summary>What the card holds of one stream: two stretches, one of which is being heard.</summary>
    sealed unsafe class Stream
    {
        readonly Action<float[]> mix;
        readonly float[] next;
        readonly AudioStream stream;

        /// <param name="seconds">The length of a stretch. A card that asks for more at once gets longer ones.</param>
        public Stream(double seconds, Action<float[]> mix)
        {
            this.mix = mix;
            int frames = (int)(seconds * Recording.Rate);
            while (!TryLoad(frames, out stream)) frames *= 2;
            next = new float[2 * frames];
            PlayAudioStream(stream);
        }

        public void Fill()
        {
            while (IsAudioStreamProcessed(stream))
            {
                mix(next);
                Give(stream, next);
            }
        }

        /// <summary>The library may choose longer stretches, but does not tell; it would play silence where one is not filled.</summary>
        static bool TryLoad(int frames, out AudioStream stream)
        {
            SetAudioStreamBufferSizeDefault(frames);
            stream = LoadAudioStream(Recording.Rate, 32, 2);
            SetTraceLogLevel(TraceLogLevel.None); // It complains of what it refuses.
            float[] tooMuch = new float[2 * (frames + 1)];
            Give(stream, tooMuch);
            Give(stream, tooMuch);
            SetTraceLogLevel(TraceLogLevel.Warning);
            bool hasRefused = IsAudioStreamProcessed(stream);
            if (!hasRefused) UnloadAudioStream(stream);
            return hasRefused;
        }

        static void Give(AudioStream stream, float[] samples)
        {
            fixed (float* first = samples) UpdateAudioStream(stream, first, samples.Length / 2);
        }
    }
}
