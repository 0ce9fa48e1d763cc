namespace Engine.Synthesis;

/// <summary>The game's playlists, their songs, and the voices and sections that the songs share.</summary>
sealed record Score(
    Dictionary<string, string[]> Playlists, Dictionary<string, Song> Songs, Dictionary<string, Tone> Voices, Dictionary<string, Section> Sections);
