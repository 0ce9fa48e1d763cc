namespace Engine;

/// <summary>Plays one song at a time out of the playlists.</summary>
public sealed class Music
{
    public bool IsReady => false;
    public bool IsPlaying => false;
    public float Volume { get; set; } = 1;

    /// <summary>Plays a song of a list, any or the named one.</summary>
    public void Play(string playlist, string? song = null) { }
    public void Stop() { }
}
