using Engine;
using Halden.Common;
using Quillfen.Stratum.Logging;

namespace Halden.Services.Audio;

/// <summary>The game's sound: named sounds, music by the state of the game, and the player's two switches.</summary>
public sealed class AudioController(Sounds sounds, Preferences preferences) : ITickable, IDefaultBindGlobal
{
    // Whoever needs silence, for instance an advert.
    readonly List<object> lockers = [];
    AudioListEnum lastAudioListEnum;
    string? lastSong;
    bool playlistAutoPlay;

    public bool EnableSound
    {
        get => preferences.GetInt(AudioConstant.enableSoundKey, 1) > 0;
        set => preferences.Set(AudioConstant.enableSoundKey, value ? 1 : 0);
    }

    public bool EnableMusic
    {
        get => preferences.GetInt(AudioConstant.enableMusicKey, 1) > 0;
        set
        {
            preferences.Set(AudioConstant.enableMusicKey, value ? 1 : 0);
            ToggleMusic(value);
        }
    }

    /// <param name="pan">Where on the field it happens, from -1 (left) to 1 (right).</param>
    public void PlaySound(string soundId, float pan = 0)
    {
        if (EnableSound) sounds.Play(soundId, pan);
    }

    /// <param name="song">One that suits what has happened; else any song of the list.</param>
    public void PlayMusic(AudioListEnum listEnum, string? song = null)
    {
        lastAudioListEnum = listEnum;
        lastSong = song;
        if (!EnableMusic) return;
        try
        {
            sounds.Music.Play($"{listEnum}", song);
            playlistAutoPlay = true;
        }
        catch (Exception error)
        {
            EngineConsole.LogException(error);
        }
        EngineConsole.Log($"Play music {listEnum}");
    }

    public void ToggleMusic(bool enable)
    {
        sounds.Music.Volume = enable ? 1 : 0;
        if (enable)
        {
            PlayMusic(lastAudioListEnum, lastSong);
            return;
        }
        playlistAutoPlay = false;
        sounds.Music.Stop();
    }

    /// <summary>Silences the music until the same holder has removed its lock.</summary>
    public void SetLocker(object locker)
    {
        lockers.Add(locker);
        ToggleMusic(false);
    }

    public void RemoveLocker(object locker)
    {
        lockers.Remove(locker);
        if (lockers.Count == 0 && EnableMusic) ToggleMusic(true);
    }

    void ITickable.Tick()
    {
        if (playlistAutoPlay && sounds.Music is { IsReady: true, IsPlaying: false }) sounds.Music.Play($"{lastAudioListEnum}", lastSong);
    }
}
