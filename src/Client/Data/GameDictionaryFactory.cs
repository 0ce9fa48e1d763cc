using Engine;
using Halden.Common;
using Halden.Data.Sync;
using Quillfen.Stratum.Data;

namespace Halden.Data;

/// <summary>Reads the game's data files by their names. Nothing is kept: each call reads anew.</summary>
public sealed class GameDictionaryFactory
{
    public const string Tag = Constants.staticFilesDictTag;
    const string format = "{0}.json";

    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly StaticFileController staticFileController = null!;

    /// <param name="parseWithType">The records are of different classes, each named by its "type".</param>
    public Task<GameDictionary<TKey, TValue>> SpawnAsync<TKey, TValue>(
        string dictFileName, CancellationToken token, bool parseWithType = false)
        where TKey : notnull where TValue : class =>
        GameDictionary<TKey, TValue>.Create(string.Format(format, dictFileName), parseWithType, dataParser, staticFileController, token);

    public Task<GameDictionary<TValue>> SpawnAsync<TValue>(string dictFileName, CancellationToken token) where TValue : class =>
        GameDictionary<TValue>.Create(string.Format(format, dictFileName), dataParser, staticFileController, token);
}
