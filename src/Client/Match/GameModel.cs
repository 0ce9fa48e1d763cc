namespace Halden.Match;

/// <summary>One match.</summary>
public sealed class GameModel
{
    /// <summary>The combat server has taken it, and it has not ended.</summary>
    public bool IsValid { get; set; }
}
