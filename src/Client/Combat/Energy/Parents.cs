using Halden.Common;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Energy;

public static class Parents
{
    /// <summary>
    /// Puts each item behind the one that it depends on, else in the given order. Items in a circle are left out.
    /// </summary>
    public static IEnumerable<T> First<T>(IEnumerable<T> items, Func<T, EntityId> id, Func<T, EntityId> parent)
    {
        var left = items.ToList();
        while (left.Count > 0)
        {
            var waiting = left.Select(id).ToHashSet();
            int next = left.FindIndex(item => parent(item).Value == 0 || !waiting.Contains(parent(item)));
            if (next < 0)
            {
                EngineConsole.LogError("Can't sort entity info list");
                yield break;
            }
            yield return left[next];
            left.RemoveAt(next);
        }
    }
}
