/*
 * Copies player ids into new arrays, leaving the source collection untouched.
 */
namespace Halden.Common;

public static class PlayerIdExtensions
{
    public static PlayerId[] ToArray(this PlayerId[] ids) => [.. ids];
    public static long[] ToLongArray(this List<PlayerId> ids) => [.. ids.Select(id => id.Value)];
}
