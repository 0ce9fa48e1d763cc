namespace Halden.Data;

/// <summary>A data file that is a table: records by their names, in the order of the file.</summary>
/// <param name="Data">A record is null where the file says so, or names a class that nobody knows.</param>
public sealed record GameDictionary<TKey, TValue>(Dictionary<TKey, TValue?> Data) where TKey : notnull where TValue : class
{
    public IEnumerable<TValue> Records() => Data.Values.OfType<TValue>();
}

/// <summary>A data file that is one record.</summary>
public sealed record GameDictionary<TValue>(TValue Data) where TValue : class;
