/*
 * Prints sequences, picks a random element and checks for null elements. The sequences may be
 * enumerated more than once, so a lazy one has to give the same elements each time.
 */
namespace Quillfen.Stratum.Utils;

public static class EnumerableExtensions
{
    // Not extension methods, which would clash with those of System.Linq.
    public static IEnumerable<T> Append<T>(IEnumerable<T> source, T element) => Enumerable.Append(source, element);
    public static IEnumerable<T> Prepend<T>(IEnumerable<T> source, T element) => Enumerable.Prepend(source, element);

    /// <summary>
    /// The numbers 1 and 2 give "[1,2]", an empty source "[]" and a null source null.
    /// </summary>
    public static string? ShowAsString<T>(this IEnumerable<T>? source, string? sep = ",", string? bgn = "[", string? end = "]") =>
        source == null ? null : $"{bgn}{string.Join(sep, source)}{end}";

    /// <summary>
    /// Next excludes its upper bound, so the index runs from 0 to the count less one. Null or empty
    /// gives the default.
    /// </summary>
    public static T? GetRandomElement<T>(this IEnumerable<T>? source) => source?.Any() == true ? source.ElementAt(Random.Shared.Next(source.Count())) : default;

    public static IEnumerable<T> ValidateCollection<T>(this IEnumerable<T>? collection, string name)
    {
        collection.CheckArgumentForNull(name);
        // Checks at once, not when the result is enumerated, and returns the same collection, not
        // a copy.
        return collection.Any(static item => item == null) ? throw new ArgumentException("One of element is null", name) : collection;
    }
}
