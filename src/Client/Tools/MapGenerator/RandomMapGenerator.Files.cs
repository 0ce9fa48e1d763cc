using Engine;
using Halden.Combat.Maps;
using Halden.Pve.Waves;
using Halden.Services;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Tools.MapGenerator;

// The map and its waves as records for maps.json and waves.json.
public sealed partial class RandomMapGenerator
{
    /// <summary>So often a group draws again for a gate that no other group of its wave has.</summary>
    const int extraPredictions = 100;

    readonly DataParser dataParser = new();

    /// <summary>The files are written below it, and wave designs are looked for there first.</summary>
    public string DataFolder { get; init; } = "";

    /// <summary>Where the files are written.</summary>
    public string OutputFolder => Path.Combine(DataFolder, "JSON", "maps", "survival");

    public void SaveMapToJson(string fileName)
    {
        var generated = GeneratedMap();
        generated.MapId = fileName;
        Write(fileName, new JObject { [fileName] = dataParser.SerializeToJObject(generated) });
    }

    public void SaveWaveToJson(string fileName, string wavesConfigName)
    {
        GeneratedMap();
        var designs = dataParser.ParseDictionary<string, WaveData>(ReadWaveDesign(wavesConfigName));

        // With the map's seed the gates of the waves can be made again, like the map.
        var gateDraws = new RandomService();
        gateDraws.InitializeForMapGenerator();
        gateDraws.SetSeed(seed);

        var waves = new Dictionary<int, Dictionary<int, Dictionary<string, int>>>();
        foreach (var (name, design) in designs)
        {
            if (design is not { waveConfig: [var first, ..] }) throw new InvalidDataException($"The wave '{name}' has no group");
            if (!waves.TryAdd(first.delay, PredictGroups(design))) throw new InvalidDataException($"Two waves come at {first.delay} s");
        }
        Write(fileName + "_wave", new JObject { [fileName] = JObject.FromObject(waves) });
    }

    MapData GeneratedMap() => MapData ?? throw new InvalidOperationException("Map not found");

    /// <summary>The pawns of one wave by the cell of their gate. Groups that have to share a gate are added up.</summary>
    Dictionary<int, Dictionary<string, int>> PredictGroups(WaveData design)
    {
        var groups = new Dictionary<int, Dictionary<string, int>>();
        foreach (var container in design.waveConfig.Select(config => new PredictWaveContainer(config)))
        {
            int predictions = 0;
            do container.PredictWave(towerGenerator.gates, seed, towerGenerator.Nexus, randomMapSettings);
            while (groups.ContainsKey(map.IndexOf(container.Position)) && ++predictions <= extraPredictions);

            int gate = map.IndexOf(container.Position);
            groups.TryAdd(gate, []);
            foreach (var (kind, count) in container.Wave) groups[gate][kind.pawn] = groups[gate].GetValueOrDefault(kind.pawn) + count;
        }
        return groups;
    }

    /// <summary>A design in the data folder holds over the one of that name that ships with the game.</summary>
    string ReadWaveDesign(string name)
    {
        string own = Path.Combine(DataFolder, "JSON", "Waves", name + ".json");
        string shipped = Assets.PathOf($"map_generator/waves/{name}.json");
        return File.ReadAllText(File.Exists(own) || !File.Exists(shipped) ? own : shipped);
    }

    void Write(string name, JObject record)
    {
        string path = Path.Combine(OutputFolder, name + ".json");
        EngineConsole.Log("Path " + path);
        Directory.CreateDirectory(OutputFolder);
        File.WriteAllText(path, record.ToString());
    }
}
