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

    /// <summary>A card whose sound server has ended never closes, so the program waits only for a moment.</summary>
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

    /// <summary>What the card holds of one stream: two stretches of so many seconds, one of which is being heard.</summary>
    sealed unsafe class Stream
    {
        readonly Action<float[]> mix;
        readonly float[] next;
        readonly AudioStream stream;

        public Stream(double seconds, Action<float[]> mix)
        {
            this.mix = mix;
            int frames = (int)(seconds * Recording.Rate);
            next = new float[2 * frames];
            SetAudioStreamBufferSizeDefault(frames);
            stream = LoadAudioStream(Recording.Rate, 32, 2);
            PlayAudioStream(stream);
        }

        public void Fill()
        {
            while (IsAudioStreamProcessed(stream))
            {
                mix(next);
                fixed (float* samples = next) UpdateAudioStream(stream, samples, next.Length / 2);
            }
        }
    }
}
