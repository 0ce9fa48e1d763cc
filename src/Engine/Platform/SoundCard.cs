using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Synthesis;
using Quillfen.Stratum.Logging;
using static Raylib_cs.Raylib;

namespace Engine;

/// <summary>Lets the game be heard. It opens beside the game, and without a sound card the game plays on silently.</summary>
public sealed class SoundCard : IDisposable
{
    static Sounds? heard;
    readonly Thread opening;

    public SoundCard(Sounds sounds, Loop loop) => opening = Beside(loop, () =>
    {
        if (Open(sounds)) Beside(loop, () => sounds.Load(Assets.PathOf("sounds")));
    });

    /// <summary>The card calls from a thread of its own, which must end before the program does.</summary>
    public void Dispose()
    {
        opening.Join();
        if (IsAudioDeviceReady()) CloseAudioDevice();
    }

    static unsafe bool Open(Sounds sounds)
    {
        if (OperatingSystem.IsLinux()) QuietSystem();
        InitAudioDevice();
        if (!IsAudioDeviceReady()) return false;
        heard = sounds;
        var stream = LoadAudioStream(Recording.Rate, 32, 2);
        SetAudioStreamCallback(stream, &Fill);
        PlayAudioStream(stream);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static unsafe void Fill(void* samples, uint frames) => heard!.Mix(new(samples, 2 * (int)frames));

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
}
