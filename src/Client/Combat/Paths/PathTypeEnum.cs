namespace Halden.Combat.Paths;

public enum PathTypeEnum
{
    /// <summary>Towers are in the way.</summary>
    Default,
    /// <summary>Nothing is in the way, and the path with the fewest steps is the best.</summary>
    IgnoreAll,
    IgnoreTowers
}
