/*
 * Keeps the table of biomes with the player's active and allowed ids, and makes a new BiomeModel
 * from them for each query. LoadService fills the table, while SetBiomes and SetActiveBiome store
 * ids without checking them against it. In survival the active biome comes from the current game's
 * region and may be null; in other modes it is the player's own, with a default to fall back on.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Match;
using Halden.Pve;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Biomes;

/// <summary>All biomes, and which of them the player may use and uses.</summary>
public sealed class BiomeService : IService
{
    const string defaultBiomeId = "biome_forest";

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDictionaryFactory gameDictionaryFactory = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly PveService pveService = null!;

    Dictionary<string, BiomeData?> biomes = [];
    string activeBiomeId = "";
    string[] allowedBiomeIds = [];

    public async Task LoadService(CancellationToken token) =>
        biomes = (await gameDictionaryFactory.SpawnAsync<string, BiomeData>("biomes", token)).Data;

    /// <summary>
    /// Raises no event, unlike SetActiveBiome, so listeners don't learn of a biome set this way.
    /// </summary>
    public void SetBiomes(string activeBiomeId, string[] allowedBiomeIds)
    {
        this.activeBiomeId = activeBiomeId;
        this.allowedBiomeIds = allowedBiomeIds;
    }

    public void SetActiveBiome(string id)
    {
        // Stored before the event, so that handlers who ask for the active biome get the new one.
        activeBiomeId = id;
        eventDispatcher.Trigger<OnActiveBiomeChanged>();
    }

    public string[] GetAllowedBiomeIds() => allowedBiomeIds;

    /// <summary>
    /// A null id gives null silently; an id that is not in the table is logged first.
    /// </summary>
    public BiomeModel? GetBiome(string? id)
    {
        if (id is null) return null;
        if (biomes.GetValueOrDefault(id) is { } data) return new(id, id == activeBiomeId, allowedBiomeIds.Contains(id), data);
        EngineConsole.LogError($"Failed to get biome: Biome '{id}' not found");
        return null;
    }

    /// <summary>All biomes as the owner of a profile has them.</summary>
    public IEnumerable<BiomeModel> GetBiomes(UserProfileModel user) =>
        biomes.Select(entry => new BiomeModel(entry.Key, entry.Key == user.ActiveBiomeId, user.AllowedBiomeIds.Contains(entry.Key), entry.Value!));

    /// <summary>The one that the player chose; in survival that of the region.</summary>
    public BiomeModel? GetActiveBiome(GameModeEnum gameMode) =>
        gameMode != GameModeEnum.PvE ? GetActiveBiome()
        : gameService.CurrentGame?.RegionId is { Length: > 0 } regionId ? GetBiome(pveService.GetRegion(regionId)?.BiomeId) : null;

    public BiomeModel GetActiveBiome()
    {
        if (!biomes.ContainsKey(activeBiomeId))
        {
            EngineConsole.LogError($"Failed to get an active biome {(activeBiomeId == "" ? "(empty)" : activeBiomeId)}. Set default biome");
            // The default replaces the stored id, so the error is not logged again on the next
            // call and GetBiome reports the default as active. No event is raised. The default
            // must be in the table, or the lookup below throws.
            activeBiomeId = defaultBiomeId;
        }
        return new(activeBiomeId, true, true, biomes[activeBiomeId]!);
    }
}
