/*
 * Adds, subtracts, sums and compares dictionaries key by key, and has small helpers to read, walk
 * and print them. AddValues and SubtractValues change the first dictionary in place and only read
 * the second.
 */
using System.Numerics;

namespace Quillfen.Stratum.Utils;

/// <summary>Calculates with tables of numbers.</summary>
public static class DictionaryExtensions
{
    public static void AddValues<TKey, TValue>(this IDictionary<TKey, TValue> term1, IDictionary<TKey, TValue> term2) where TValue : struct, INumber<TValue>
    {
        // A key missing in the first table counts as zero, so {a: 1} plus {a: 2, b: 3} becomes {a:
        // 3, b: 3}.
        foreach (var (key, value) in term2) term1[key] = term1.GetValue(key) + value;
    }

    /// <param name="defaultValue">Stands for a missing value; without it a missing key is an error.</param>
    public static void SubtractValues<TKey, TValue>(
        this IDictionary<TKey, TValue> minuend, IDictionary<TKey, TValue> subtrahend,
        TValue? defaultValue = null, bool removeKeyIfZero = false)
        where TValue : struct, INumber<TValue>
    {
        foreach (var (key, value) in subtrahend)
        {
            // TryAdd leaves an existing value alone. With a default of 10, subtracting 3 from a
            // missing key stores 7; without a default, the next line throws KeyNotFoundException,
            // and keys handled before it stay changed.
            if (defaultValue is { } added) minuend.TryAdd(key, added);
            minuend[key] -= value;
            if (removeKeyIfZero && minuend[key] == TValue.Zero) minuend.Remove(key);
        }
    }

    public static TValue ValuesSum<TKey, TValue>(this IDictionary<TKey, TValue> dictionary) where TValue : struct, INumber<TValue> =>
        dictionary.Values.Aggregate(TValue.Zero, static (sum, value) => sum + value);

    public static bool EqualValues<TKey, TValue>(this IDictionary<TKey, TValue>? d1, IDictionary<TKey, TValue>? d2, TValue epsilon = default)
        where TValue : struct, INumber<TValue>
    {
        // Two nulls are equal, but null and an empty dictionary are not.
        if (d1 == null || d2 == null) return d1 == d2;
        bool IsNear(TValue a, TValue b) => !(a - b > epsilon) && !(b - a > epsilon);
        // Equal counts plus a match for each key of the first rule out extra keys in the second.
        // The limit itself is allowed: 5 and 7 are equal for an epsilon of 2.
        return d1.Count == d2.Count && d1.All(pair => d2.TryGetValue(pair.Key, out var other) && IsNear(pair.Value, other));
    }

    public static TValue? GetValue<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key) =>
        dictionary.TryGetValue(key, out var value) ? value : default;

    public static void ForEach<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, Action<KeyValuePair<TKey, TValue>> action)
    {
        foreach (var pair in dictionary) action(pair);
    }

    /// <summary>
    /// Each pair brings its own comma, and the replacement takes away the last: {a: 1, b: 2} gives
    /// [('a', '1'), ('b', '2')].
    /// </summary>
    public static string ToPrettyString<TKey, TValue>(this IDictionary<TKey, TValue> dictionary) =>
        $"[{string.Concat(dictionary.Select(pair => $"('{pair.Key}', '{pair.Value}'), "))}]".Replace(", ]", "]");
}
