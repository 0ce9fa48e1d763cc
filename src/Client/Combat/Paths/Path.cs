namespace Halden.Combat.Paths;

/// <summary>Points in order: a route, or the way of energy. It uses the given array itself.</summary>
public class Path<T>(T[]? points, bool isValid, float weight) : IPath<T>
{
    public Path() : this([], false, 0) { }
    public Path(T[]? points) : this(points, points != null) { }
    public Path(T[]? points, bool isValid) : this(points, isValid, points?.Length ?? 0) { }
    public Path(IEnumerable<T> points, bool isValid, float weight) : this(points.ToArray(), isValid, weight) { }

    public virtual T[] Points { get; set; } = points ?? [];
    public virtual bool IsValid { get; set; } = isValid;
    public virtual float Weight { get; set; } = weight;
}
