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

    /// <summary>Puts up the active biome's scenery. What can't be made is logged and left out, and the match goes on.</summary>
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
        CreateScenery(isPvE ? biome.EnvironmentPvE : biome.Environment);
        CreateScenery(isPvE ? biome.WaterPvE : biome.Water);
        return Task.CompletedTask;
    }

    /// <summary>Puts an object and all below it directly under a root, each where it is in the world.</summary>
    /// <returns>What is seen of them, the lowest first.</returns>
    public static List<Visual> SetRoot(SceneObject target, SceneObject root)
    {
        List<Visual> visuals = [.. target.Children.ToArray().SelectMany(child => SetRoot(child, root))];
        target.MoveTo(root, keepPlace: true);
        if (target.Get<Visual>() is { } visual) visuals.Add(visual);
        return visuals;
    }

    /// <summary>An empty key means that the biome has no such scenery.</summary>
    void CreateScenery(string key)
    {
        if (key == "") return;
        try
        {
            Batch(Assetry.InstantiateSync<Component>(key, scenes.Active).Object);
        }
        catch (Exception error)
        {
            EngineConsole.LogException(error);
        }
    }

    /// <summary>Sorts the pieces into one flat group for each material, so that no piece's place waits on another's.</summary>
    static void Batch(SceneObject scenery)
    {
        EngineConsole.Log($"Batch {scenery.Name}");
        Visual[] pieces = [.. scenery.Children.ToArray().SelectMany(child => SetRoot(child, scenery))];
        foreach (var alike in pieces.GroupBy(piece => piece.Material))
        {
            var group = new SceneObject($"{alike.Key.Matter}");
            scenery.Add(group);
            foreach (var piece in alike) piece.Object.MoveTo(group, keepPlace: true);
        }
    }
}
