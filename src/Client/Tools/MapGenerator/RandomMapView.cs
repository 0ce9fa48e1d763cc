using System.Globalization;
using Engine;
using Halden.Services;
using Quillfen.Stratum.Data;

namespace Halden.Tools.MapGenerator;

/// <summary>The scene in which survival maps are made: G generates one, the buttons save it and its waves.</summary>
[Template("scenes/" + SceneName)]
public sealed partial class RandomMapView : Component, ITickable
{
    public const string SceneName = "map_generator";
    const string countKey = "mapNameCount";

    [ZInject] readonly Keyboard keyboard = null!;
    [ZInject] readonly PlayerFolder playerFolder = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly Screen screen = null!;

    /// <summary>The name of the saved files; "{seed}" and "{count}" in it are filled in.</summary>
    public string mapName = "survival_0";
    /// <summary>The name of the wave design.</summary>
    public string waveConfigs = "survival_3";
    public string settingsKey = "map_generator_settings";

    readonly MapToolPanel panel = new();
    RandomMapSettings? randomMapSettings;
    RandomService randomService = null!;
    RandomMapGenerator? randomMapGenerator;

    RandomMapSettings Settings => randomMapSettings ?? throw new InvalidOperationException($"The settings {settingsKey} are not loaded");
    RandomMapGenerator Generator => randomMapGenerator ?? throw new InvalidOperationException("Map not found");

    /// <summary>The tool with the settings and the wave design that one of the game's maps was made of.</summary>
    public static RandomMapView For(string map) => new() { settingsKey = $"map_generator/{map}", mapName = map, waveConfigs = map };

    protected override void Created()
    {
        screen.Object.Add(panel.Fill().Object);
        panel.generateButton.Clicked += () => Run(Generate);
        panel.debugButton.Clicked += () => Run(DebugVoid);
        panel.saveMapButton.Clicked += () => Run(SaveMap);
        panel.saveWaveButton.Clicked += () => Run(SaveWave);
        panel.exportAllButton.Clicked += () => Run(ExportAll);
        keyboard.Typed += OnTyped;
        CreateCamera();
        LoadConfig(Object.Life).Forget();
    }

    protected override void Destroyed()
    {
        keyboard.Typed -= OnTyped;
        panel.Object.Destroy();
    }

    /// <summary>The first map is that of the settings' own seed.</summary>
    public async Task LoadConfig(CancellationToken token)
    {
        string text = await Assetry.LoadAssetAsync<string>(settingsKey, token);
        randomMapSettings = new DataParser().Parse<RandomMapSettings>(text);
        randomService = new();
        Run(GenerateAndPaint);
    }

    public void Generate()
    {
        Settings.seed = Random.Shared.Next();
        preferences.Set(countKey, preferences.GetInt(countKey, missing: -1) + 1);
        GenerateAndPaint();
    }

    public string ChangeFileName(string mapName) => mapName
        .Replace("{seed}", Settings.seed.ToString(CultureInfo.InvariantCulture))
        .Replace("{count}", preferences.GetInt(countKey).ToString(CultureInfo.InvariantCulture));

    public void SaveMap()
    {
        string name = ChangeFileName(mapName);
        Generator.SaveMapToJson(name);
        TellSaved($"{name}.json");
    }

    public void SaveWave()
    {
        string name = ChangeFileName(mapName);
        Generator.SaveWaveToJson(name, waveConfigs);
        TellSaved($"{name}_wave.json");
    }

    public void ExportAll()
    {
        string name = ChangeFileName(mapName);
        Generator.SaveMapToJson(name);
        Generator.SaveWaveToJson(name, waveConfigs);
        TellSaved($"{name}.json and {name}_wave.json");
    }

    /// <summary>A place for experiments while working on the tool.</summary>
    public void DebugVoid() { }

    void OnTyped(string text)
    {
        if (text is "g" or "G") Run(Generate);
    }

    void GenerateAndPaint()
    {
        randomMapGenerator = new(randomService, Settings) { DataFolder = playerFolder.Folder };
        randomMapGenerator.Generate();
        PaintMap();
        panel.Show(ChangeFileName(mapName), randomMapGenerator.MapData!);
    }

    void TellSaved(string files) => panel.Tell($"Saved {files} in {Generator.OutputFolder}");

    /// <summary>Shows a failure in the window too, since the developer looks there and not at the log.</summary>
    void Run(Action command)
    {
        try
        {
            command();
        }
        catch (Exception failure)
        {
            panel.Tell($"Failed: {failure.Message}");
            throw;
        }
    }
}
