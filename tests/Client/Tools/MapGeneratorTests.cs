/*
 * Checks the map generator and its waves, from reproducing the game's stored maps to refusing
 * settings that give none. A generator gets its settings, makes a map with Generate and then
 * writes the map or its waves to OutputFolder, so Generate has to come before either save.
 * DataFolder points to a temporary folder, which keeps the results away from the game's data. The
 * last test skips maps and asks PredictWaveContainer directly which gate a group takes.
 */
using Engine;
using Halden.Combat.Maps;
using Halden.Pve.Waves;
using Halden.Services;
using Halden.Tools.MapGenerator;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Tests;

public sealed class MapGeneratorTests : IDisposable
{
    static readonly DataParser parser = new();

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("maps");

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>
    /// Parses the asset anew on each call, so a test may change its settings without affecting
    /// another.
    /// </summary>
    static RandomMapSettings Settings(string map) => parser.Parse<RandomMapSettings>(Assets.Text($"map_generator/{map}")!)!;

    RandomMapGenerator Generator(RandomMapSettings settings) => new(new(), settings) { DataFolder = folder.FullName };

    static JToken Read(string path, string key) => JObject.Parse(File.ReadAllText(path))[key]!;

    [Theory]
    [InlineData("survival_1"), InlineData("survival_2"), InlineData("survival_3")]
    [InlineData("survival_4"), InlineData("survival_5"), InlineData("survival_6")]
    public void The_maps_of_the_game_and_their_waves_come_from_their_stored_seeds(string name)
    {
        var generator = Generator(Settings(name));
        generator.Generate();
        generator.SaveMapToJson(name);
        generator.SaveWaveToJson(name, name);

        // Both maps go through the same parser and serializer, so differences in the layout of the
        // files do not count.
        string MapIn(string path) => parser.Serialize(parser.Parse<MapData>(Read(path, name))!);
        Assert.Equal(MapIn(Assets.PathOf("data/maps.json")), MapIn(Path.Combine(generator.OutputFolder, $"{name}.json")));
        Assert.Equal(
            Read(Assets.PathOf("data/waves.json"), name).ToString(),
            Read(Path.Combine(generator.OutputFolder, $"{name}_wave.json"), name).ToString());
    }

    /// <summary>Small and crowded: margins reach over the edge, regions have no free cell, extra mana points find no place.</summary>
    [Fact]
    public void On_crowded_maps_nothing_is_overwritten_and_all_can_be_reached()
    {
        var settings = Settings("survival_6");
        settings.width = 20;
        settings.height = 16;
        settings.restrictMapZone = 2;
        settings.distanceBetweenRegions = 6;
        settings.minTowerDistance = 3;
        settings.minTowerDistanceForNexus = 4;
        settings.nexusBuildArea = 0;
        settings.manaSafeZone = 0;
        settings.additionalManaRules = [1, 1, 1];
        int made = 0;
        // The seed in the shared settings is the loop variable, so each round makes another map,
        // and a failure can be repeated from its seed.
        for (settings.seed = 0; settings.seed < 40; settings.seed++)
        {
            var generator = Generator(settings);
            // Record.Exception gives null when nothing is thrown. One refusal is allowed on such
            // crowded maps, and any other message fails the test.
            if (Record.Exception(generator.Generate) is { } failure)
            {
                Assert.Equal("The nexus region has no place for a mana point", failure.Message);
                continue;
            }
            made++;
            var map = generator.MapData!;
            Assert.Single(map.Entities, entity => entity == TowerGenerator.nexusValue);
            Assert.Equal(9, map.Turf.Count(turf => turf == 5));
            // A camp's first number is a cell index, and a fort must still stand there.
            Assert.All(map.Camps!, camp => Assert.Equal(TowerGenerator.fortValue, map.Entities[camp[0]]));
            // Equal counts show that no such cell has lost its entity to something placed later.
            Assert.Equal(map.Turf.Count(turf => turf == 3), map.Entities.Count(entity => entity == TowerGenerator.drelictValue));
            // Takes the reachable cells away from the occupied ones. Anything left over would be
            // an entity nobody can get to.
            Assert.Empty(Enumerable.Range(0, map.Entities.Length).Where(index => map.Entities[index] != 0).Except(Reachable(map)));
        }
        // The refusal above is tolerated for at most 10 of the 40 seeds.
        Assert.InRange(made, 30, 40);
    }

    /// <summary>
    /// Spreads out from the nexus over neighbouring grass cells. Entities do not block the way, as
    /// the turf alone decides.
    /// </summary>
    static HashSet<int> Reachable(MapData map)
    {
        var reached = new HashSet<int>();
        var open = new Queue<int>([Array.IndexOf(map.Entities, TowerGenerator.nexusValue)]);
        // Turf numbers count from 1, so 0 means none. A cell outside the map reads as 0 and is
        // looked up at -1, which gives null and ends that path. Add returns false for a cell
        // already reached, so the search comes to an end.
        while (open.TryDequeue(out int cell))
            if (map.TurfIds.ElementAtOrDefault(map.Turf.ElementAtOrDefault(cell) - 1)?.Id == "grass" && reached.Add(cell))
                foreach (int step in new[] { 1, -1, map.Size.X, -map.Size.X })
                    open.Enqueue(cell + step);
        return reached;
    }

    /// <summary>
    /// Each case differs in one value from 25, 26, 12 and 3, so the complaint can be traced to that
    /// value.
    /// </summary>
    [Theory]
    [InlineData(101, 26, 12, 3, "no land")]
    [InlineData(25, 26, 60, 3, "too small for one region")]
    [InlineData(25, 26, 1, 3, "distanceBetweenRegions")]
    [InlineData(25, 26, 12, 1, "restrictMapZone")]
    [InlineData(25, 0, 12, 3, "no larger than its edge")]
    public void Settings_that_give_no_map_fail_and_leave_nothing_to_save(int fill, int size, int spacing, int edge, string complaint)
    {
        var generator = Generator(Settings("survival_1"));
        // Makes a good map first. The check at the end then shows that the failed attempt has
        // discarded it, so that no outdated map can be saved.
        generator.Generate();
        var failure = Assert.Throws<InvalidOperationException>(() => generator.GenerateInternal(fill, size, size, 1, spacing, 1, edge));
        Assert.Contains(complaint, failure.Message);
        Assert.Equal("Map not found", Assert.Throws<InvalidOperationException>(() => generator.SaveMapToJson("map")).Message);
    }

    [Fact]
    public void Groups_that_share_a_gate_add_up_and_a_faulty_design_writes_nothing()
    {
        var generator = Generator(Settings("survival_1"));
        generator.Generate();
        // Each argument is the group list of one wave, so several arguments make several waves,
        // while groups joined by commas share one. The design file is overwritten on each call.
        JToken Export(params string[] waves)
        {
            var design = waves.Select((groups, i) => $"'wave {i}': {{'waves': [{groups}]}}");
            File.WriteAllText(Path.Combine(folder.CreateSubdirectory("JSON/Waves").FullName, "own.json"), $"{{{string.Join(',', design)}}}");
            generator.SaveWaveToJson("map", "own");
            return Read(Path.Combine(generator.OutputFolder, "map_wave.json"), "map");
        }
        static string Group(int sequence) =>
            $"{{'sequence': {sequence}, 'delay': 30, 'variety': 1, 'wave_power': 6, 'pawns': [{{'pawn': 'mouse', 'power': 2, 'weight': 1, 'max': 9}}]}}";

        Assert.Throws<InvalidDataException>(() => Export(Group(1), Group(2)));
        Assert.Throws<KeyNotFoundException>(() => Export(Group(1000)));
        Assert.Throws<FileNotFoundException>(() => generator.SaveWaveToJson("map", "missing"));
        // Comes after the three failures and before the first success, so a missing folder shows
        // that none of them wrote anything.
        Assert.False(Directory.Exists(generator.OutputFolder));

        var fourGroupsAtThreeGates = Export(string.Join(',', Enumerable.Range(1, 4).Select(Group)));
        // Each group has power 6 and mice of power 2, which makes 3 mice. Four groups at three
        // gates put two groups at one of them: 3, 3 and 3 + 3 = 6.
        Assert.Equal([3, 3, 6], fourGroupsAtThreeGates.SelectTokens("30.*.mouse").Values<int>().Order());
    }

    [Theory]
    [InlineData(7, 1, new[] { 1, 2 })]
    [InlineData(7, 2, new[] { 3, 4 })]
    [InlineData(7, 3, new[] { 5, 6, 7 })]
    [InlineData(3, 3, new[] { 1, 2, 3 })] // No gate is left for the third group, so it takes any.
    [InlineData(0, 1, null)]
    public void A_group_enters_at_the_gates_of_its_distance(int gates, int sequence, int[]? distances)
    {
        new RandomService().InitializeForMapGenerator();
        var settings = new RandomMapSettings { waveDistribution = new() { ["1"] = [1], ["2"] = [2], ["3"] = [3] } };
        var container = new PredictWaveContainer(new WaveData.WaveConfigData { sequence = sequence });
        int Predict()
        {
            // The gates lie on one line, so x serves as the distance. They are handed over
            // farthest first, so taking them in list order would give the first group gates 7 and
            // 6 instead of 1 and 2.
            container.PredictWave([.. Enumerable.Range(1, gates).Reverse().Select(x => new MapCell(x, 0))], 1, default, settings);
            return container.Position.X;
        }

        // Without gates there is nothing to choose, and the call must fail. Otherwise 200 draws
        // are enough for each permitted gate to turn up, and a single gate outside the set fails
        // the test.
        if (distances == null) Assert.Throws<InvalidOperationException>(() => Predict());
        else Assert.Equal(distances, Enumerable.Range(0, 200).Select(_ => Predict()).Distinct().Order());
    }
}
