/*
 * Puts a list in random order in place: each position, from the last down, swaps with a random one
 * at or before it.
 */
namespace Quillfen.Stratum.Utils;

public static class IListExtensions
{
    public static void Shuffle<T>(this IList<T> list)
    {
        for (int n = list.Count; n > 1; n--)
        {
            int k = Random.Shared.Next(n);
            (list[k], list[n - 1]) = (list[n - 1], list[k]);
        }
    }
}
