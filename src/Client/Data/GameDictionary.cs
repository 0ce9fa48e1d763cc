using Halden.Data.Sync;
using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>A data file that is a table: records by their names, in the order of the file.</summary>
/// <param name="Data">A record is null where the file says so, or names a class that nobody knows.</param>
public sealed record GameDictionary<TKey, TValue>(Dictionary<TKey, TValue?> Data) where TKey : notnull where TValue : class
{
    /// <param name="key">The name of the file.</param>
    /// <param name="parseWithType">The records are of different classes, each named by its "type".</param>
    public static Task<GameDictionary<TKey, TValue>> Create(
        string key, bool parseWithType, DataParser dataParser, StaticFileController staticFileController, CancellationToken token)
    {
        return staticFileController.ParseLocalFile(GameDictionaryFactory.Tag, key, Parse, token);

        GameDictionary<TKey, TValue> Parse(string text) =>
            new(dataParser.ParseDictionary<TKey, TValue>(DataParser.ParseFile(key, text), parseWithType));
    }

    public IEnumerable<TValue> Records() => Data.Values.OfType<TValue>();
}

/// <summary>A data file that is one record.</summary>
public sealed record GameDictionary<TValue>(TValue Data) where TValue : class
{
    /// <param name="key">The name of the file.</param>
    public static Task<GameDictionary<TValue>> Create(
        string key, DataParser dataParser, StaticFileController staticFileController, CancellationToken token)
    {
        return staticFileController.ParseLocalFile(GameDictionaryFactory.Tag, key, Parse, token);

        GameDictionary<TValue> Parse(string text) =>
            new(dataParser.Parse<TValue>(DataParser.ParseFile(key, text)) ?? throw new InvalidDataException($"The data file {key} is empty"));
    }
}
