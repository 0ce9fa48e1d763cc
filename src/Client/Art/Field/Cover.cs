namespace Halden.Art.Field;

/// <summary>What covers a cell of the ground.</summary>
public enum Cover
{
    /// <summary>Beyond the map.</summary>
    Wild,
    Grass,
    Path,
    Water,
    Bridge,
    Tree,
    Rock,
    Mushroom,
}
