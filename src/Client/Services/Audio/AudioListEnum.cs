namespace Halden.Services.Audio;

/// <summary>The playlists, by their names.</summary>
public enum AudioListEnum
{
    MainMenu,
    Battle,
    EndBattle,
}
