/*
 * Turns the loaded chest data into models once, in LoadService, and then serves them by id or by
 * position; until that load has finished, both lookups give null.
 */
using Engine;
using Halden.App;
using Halden.Data;

namespace Halden.Cards.Chests;

/// <summary>All chests, in the order of the data file.</summary>
public sealed class ChestsService : IService
{
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    OrderedDictionary<string, ChestModel> chests = [];

    public async Task LoadService(CancellationToken token)
    {
        var dictionary = await gameDictionaryFactory.SpawnAsync<string, ChestsData>("chests", token);
        chests = new(dictionary.Data.Select(entry => KeyValuePair.Create(entry.Key, new ChestModel(entry.Key, entry.Value!))));
    }

    public ChestModel? GetChest(string chestId) => chests.GetValueOrDefault(chestId);
    /// <summary>
    /// Counts from zero; a negative index or one past the last chest gives null.
    /// </summary>
    public ChestModel? GetChest(int index) => chests.Values.ElementAtOrDefault(index);
}
