namespace Halden.Combat.Paths;

public enum PathTypeEnum
{
    /// <summary>Towers are in the way.</summary>
    Default,
    /// <summary>Nothing is, and every step is dear: the way with the fewest.</summary>
    IgnoreAll,
    IgnoreTowers
}
