namespace Engine;

/// <summary>Plays sounds by name.</summary>
public sealed class Sounds
{
    public Music Music { get; } = new();

    /// <param name="pan">From -1 (left) to 1 (right).</param>
    public void Play(string name, float pan = 0) { }
}
