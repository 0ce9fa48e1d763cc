/*
 * Builds a model for each arena in the "map_meta" dictionary and keeps its allowed flag in step
 * with the server's sync command. The handler only changes models that exist, so a sync that
 * arrives before LoadService has finished has no effect on the arenas loaded afterwards.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Net;

namespace Halden.Combat.Arenas;

/// <summary>All arenas, and which of them the player has reached.</summary>
public sealed class ArenaService : IService, IInitializable, IDisposable
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;

    Dictionary<string, ArenaModel> arenas = [];

    public void Initialize() => commandServer.RegisterHandler<OnSyncArenasCommand>(OnSyncArenasCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncArenasCommand>(OnSyncArenasCommand);

    public async Task LoadService(CancellationToken token)
    {
        var dictionary = await gameDictionaryFactory.SpawnAsync<string, ArenaData>("map_meta", token);
        arenas = dictionary.Data.ToDictionary(entry => entry.Key, entry => new ArenaModel(entry.Key, entry.Value!.icon));
    }

    public ArenaModel? GetArena(string arenaId) => arenas.GetValueOrDefault(arenaId);

    void OnSyncArenasCommand(OnSyncArenasCommand command)
    {
        // The command holds the full list: an arena missing from it is locked again, and an id
        // that matches no arena is ignored.
        foreach (var arena in arenas.Values) arena.IsAllowed = command.allowedArenas.Contains(arena.ArenaId);
    }
}
