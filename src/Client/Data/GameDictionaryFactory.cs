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
        new(dataParser.ParseDictionary<TKey, TValue>(await Read(dictFileName, token), parseWithType));

    public async Task<GameDictionary<TValue>> SpawnAsync<TValue>(string dictFileName, CancellationToken token) where TValue : class =>
        new(dataParser.Parse<TValue>(await Read(dictFileName, token)) ?? throw new InvalidDataException($"The data file {dictFileName} is empty"));

    Task<string> Read(string name, CancellationToken token) => staticFileController.GetLocalFile(tag, string.Format(format, name), token);
}
