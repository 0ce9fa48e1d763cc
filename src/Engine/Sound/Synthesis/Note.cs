namespace Engine.Synthesis;

/// <summary>Start and length in beats.</summary>
record struct Note(string Voice, string Pitch, float Start, float Length);
