/*
 * Common contract of the grid and graph searches; IPath.IsValid tells whether a way was found.
 */
namespace Halden.Combat.Paths;

public interface IPathfinder<T>
{
    IPath<T> FindPath(T start, T end);
}
