namespace Halden.Combat.Paths;

public interface IPath<T>
{
    T[] Points { get; }
    /// <summary>Whether the path reaches its goal.</summary>
    bool IsValid { get; }
    /// <summary>What the path costs; by default its number of points.</summary>
    float Weight { get; }
}
