namespace Engine.Synthesis;

/// <summary>A sound in its place: seconds from the start, decibels, and pan from -1 (left) to 1 (right).</summary>
record struct Strike(float[] Sound, float At, float Volume, float Pan);
