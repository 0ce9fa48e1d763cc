using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common;

// Sequences and maps that may be missing.
public static partial class Extentions
{
    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? text) => string.IsNullOrEmpty(text);
    public static bool HasValue([NotNullWhen(true)] this string? text) => !string.IsNullOrEmpty(text);
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IEnumerable<T>? items) => items == null || !items.Any();

    public static void forEach<T>(this IEnumerable<T> items, Action<T> action)
    {
        foreach (var item in items) action(item);
    }

    public static void forEach(this JObject members, Action<string, JToken?> action)
    {
        foreach (var (name, value) in members) action(name, value);
    }

    public static List<T>? toList<T>(this IEnumerable? items) => items?.Cast<T>().ToList();

    public static T[]? mapArray<TSource, T>(this IEnumerable<TSource>? items, Func<TSource, T> function) => items.map(function)?.ToArray();

    public static List<T>? map<TSource, T>(this IEnumerable<TSource>? items, Func<TSource, T> function)
    {
        ArgumentNullException.ThrowIfNull(function);
        return items?.Select(function).ToList();
    }

    public static T[]? Filter<T>(this T[]? items, Predicate<T> predicate)
    {
        ArgumentNullException.ThrowIfNull(predicate);
        return items == null ? null : Array.FindAll(items, predicate);
    }

    public static T[] SubArray<T>(this T[] items, int index, int length) => items.AsSpan(index, length).ToArray();

    public static void merge<TKey, TValue>(this IDictionary<TKey, TValue> to, IDictionary<TKey, TValue> from)
    {
        foreach (var (key, value) in from) to[key] = value;
    }

    public static Dictionary<TKey, TValue>? clone<TKey, TValue>(this IDictionary<TKey, TValue>? map) where TKey : notnull => map == null ? null : new(map);

    public static IDictionary<TKey, TValue> toObject<TKey, TValue>(this IDictionary<TKey, TValue> map) => map;

    public static T[] toObject<T>(this IList<T> items) => [.. items];

    public static object? unbox(this object? value) => value;

    public static bool isList(this object? value) => value is IList;
    public static bool isDictionary(this object? value) => value is IDictionary;
}
