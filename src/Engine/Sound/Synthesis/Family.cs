namespace Engine.Synthesis;

/// <summary>
/// Effects of one loudness. Voices is how many of them are heard at once, Takes how many recordings
/// each has, which differ a little.
/// </summary>
/// <param name="Stray">How far the pitch may differ from time to time, as a share of it. Sounds that are in tune keep theirs.</param>
/// <param name="Ducks">While one of them is heard, the music steps back.</param>
sealed record Family(float Loudness, int Voices, int Takes, Dictionary<string, Effect> Sounds, float Stray = 0, bool Ducks = false);
