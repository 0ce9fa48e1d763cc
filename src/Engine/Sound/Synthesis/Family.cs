namespace Engine.Synthesis;

/// <summary>Effects of one loudness. The game plays so many of them at once and changes between so many takes.</summary>
/// <param name="Stray">How far the pitch may differ from time to time, as a share of it. Sounds that are in tune keep theirs.</param>
/// <param name="Ducks">While one of them is heard, the music steps back.</param>
sealed record Family(float Loudness, int Voices, int Takes, Dictionary<string, Effect> Sounds, float Stray = 0, bool Ducks = false);
