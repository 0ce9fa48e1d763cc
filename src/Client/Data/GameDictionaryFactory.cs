using Engine;
using Halden.Data.Sync;
using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>Reads the game's data files by their names. Nothing is kept: each call reads anew.</summary>
public sealed class GameDictionaryFactory
{
    const string tag = "dict", format = "{0}.json";

    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly StaticFileController staticFileController = null!;

    /// <param name="parseWithType">The records are of different classes, each named by its "type".</param>
    public async Task<GameDictionary<TKey, TValue>> SpawnAsync<TKey, TValue>(string dictFileName, CancellationToken token, bool parseWithType = false)
        where TKey : notnull where TValue : class =>
        new(await Read(dictFileName, text => dataParser.ParseDictionary<TKey, TValue>(text, parseWithType), token));

    public async Task<GameDictionary<TValue>> SpawnAsync<TValue>(string dictFileName, CancellationToken token) where TValue : class =>
        new(await Read(dictFileName, ParseRecord<TValue>, token));

    Task<T> Read<T>(string name, Func<string, T> parse, CancellationToken token) =>
        staticFileController.ParseLocalFile(tag, string.Format(format, name), parse, token);

    T ParseRecord<T>(string text) where T : class =>
        dataParser.Parse<T>(text) ?? throw new InvalidDataException($"The data file of {typeof(T).Name} is empty");
}
