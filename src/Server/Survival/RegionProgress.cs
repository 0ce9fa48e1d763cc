namespace Server.Survival;

/// <summary>What a player has reached in a region that is open to him, or opening.</summary>
/// <param name="OpensAt">Unix seconds.</param>
public sealed record RegionProgress(string RegionId, long OpensAt)
{
    /// <summary>The card of each of the map's camps; none until the region is open.</summary>
    public string[]? CampCards { get; init; }
    /// <summary>The best of all his matches in each goal.</summary>
    public SiegeScore Best { get; init; } = new();

    public bool IsOpen => CampCards != null;
    public int Stars => new[] { Best.IsHeld, Best.IsExplored, Best.FallenCamps.Length >= CampCards?.Length }.Count(isWon => isWon);
}
