using Engine;
using Halden.Data.Profile;
using Halden.Match;
using Halden.Net;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Biomes;

/// <summary>Changes the player's biome, and puts up its scenery when a match begins.</summary>
public sealed class BiomeController : IDefaultBindGlobal
{
    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly Scenes scenes = null!;

    public async Task ChangeBiome(string biomeId, CancellationToken token)
    {
        if (await commandServer.SendCommandWithTransaction(new ChangeBiomeCommand { biomeId = biomeId }, token)) biomeService.SetActiveBiome(biomeId);
    }

    /// <summary>A match goes on without what can't be made.</summary>
    public Task InstantiateEnvironment(CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        bool isPvE = gameService.GameMode == Data.GameModeEnum.PvE;
        if (biomeService.GetActiveBiome(gameService.GameMode) is not { } biome)
        {
            EngineConsole.LogError("Failed to instantiate environment: No active biome");
            return Task.CompletedTask;
        }
        EngineConsole.Log($"Instantiate environment ({biome.BiomeId})...");
        foreach (string key in (string[])[isPvE ? biome.EnvironmentPvE : biome.Environment, isPvE ? biome.WaterPvE : biome.Water])
            if (key != "" && Template.Make<Component>(key) is { } scenery) scenes.Active!.Add(scenery.Object);
        return Task.CompletedTask;
    }
}
