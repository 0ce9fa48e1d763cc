using Halden.Combat.Maps;
using Halden.Services;
using Quillfen.Stratum.Logging;

namespace Halden.Tools.MapGenerator;

/// <summary>
/// Makes a survival map: shapes an island, cuts it into regions, has them settled, and decorates the rest. Every draw
/// comes from one seeded source in a fixed order, so a seed and its settings always give the same map.
/// </summary>
/// <remarks>
/// The exported turf: 1 water, 2 ground, 3 under a mana point, 4 rock, 5 under the nexus, 6 ground of every second
/// region, 7 under a gate, 8 the obstacle around the island, 9 a tree in it.
/// </remarks>
public sealed partial class RandomMapGenerator(RandomService randomService, RandomMapSettings randomMapSettings)
{
    // While the map is made. The tower generator raises each value by 1 at its end.
    public const int seaValue = 0, landValue = 1, borderValue = 3, firstRegionValue = 4;
    // In the exported map.
    public const int waterValue = 1, borderRockValue = 4, borderObstacleValue = 8, borderTreeValue = 9;

    int seed;
    int randomPercent;
    Random random = null!;
    int[,] map = null!;
    /// <summary>In the order in which they stopped growing, until the tower generator sorts them.</summary>
    List<Region> regions = [];
    TowerGenerator towerGenerator = null!;

    /// <summary>For tools that want chance of their own; the map takes nothing from it.</summary>
    public RandomService RandomService => randomService;
    /// <summary>None until a generation has succeeded.</summary>
    public MapData? MapData { get; private set; }
    /// <summary>1 where nothing more could be placed.</summary>
    public int[,] ForbiddenCells => towerGenerator.forbiddenCells;

    public void Generate()
    {
        var settings = randomMapSettings;
        int chosen = settings.seed == RandomMapSettings.RandomSeed ? Random.Shared.Next() : settings.seed;
        GenerateInternal(
            settings.randomFillPercent, settings.width, settings.height, chosen,
            settings.distanceBetweenRegions, settings.noiseRadius, settings.restrictMapZone);
    }

    /// <exception cref="InvalidOperationException">The settings, or this seed, give no map.</exception>
    public void GenerateInternal(
        int randomFillPercent, int width, int height, int seed, int distanceBetweenRegions, int noiseRadius, int restrictMapZone)
    {
        MapData = null;
        Demand(restrictMapZone >= 2, "restrictMapZone must be 2 or more");
        Demand(Math.Min(width, height) > 2 * restrictMapZone, "The map is no larger than its edge zone");
        Demand(distanceBetweenRegions >= 2, "distanceBetweenRegions must be 2 or more");
        Demand(noiseRadius >= 0, "noiseRadius must not be negative");
        EngineConsole.Log($"Seed for map {seed}");
        this.seed = seed;
        randomPercent = randomFillPercent;
        map = new int[width, height];
        random = new(seed);

        FillMap(restrictMapZone);
        SmoothMap(restrictMapZone);
        RemoveNoise();
        MergeIslands();
        WaveSmooth();

        var startPoints = CreateStartPoints(distanceBetweenRegions);
        NoiseRegionPoints(startPoints, noiseRadius);
        CreateRegions(startPoints);
        FillingBorders();
        CreateTransitions();
        BorderMapSmoothHelper.Smooth(map, regions, borderValue);

        towerGenerator = new(map, regions, randomMapSettings, random);
        towerGenerator.Generate();
        Decorate();
        ExportMap();
    }

    public void ExportMap() => MapData = new()
    {
        Size = new(map.Width, map.Height, 0),
        MapId = "random_game_level",
        IsPvP = false,
        TurfIds = randomMapSettings.turfIds,
        EntityIds = randomMapSettings.entityIds,
        Camps = towerGenerator.camps,
        Seed = seed,
        Turf = map.Flatten(),
        Entities = towerGenerator.towers.Flatten(),
    };

    /// <summary>A place for experiments while working on the generator.</summary>
    public void Debug() { }

    /// <summary>The cells of one value that hang together with the first.</summary>
    internal static List<MapCell> WaveSort(int[,] map, MapCell first, int value) => map.Flood(first, cell => map.At(cell) == value);

    internal static void Demand(bool condition, string complaint)
    {
        if (!condition) throw new InvalidOperationException(complaint);
    }

    void Decorate()
    {
        var settings = randomMapSettings;
        var safeZone = new HashSet<MapCell>();
        BorderMapSmoothHelper.SmoothWater(map, 0, 0, [], borderValue);
        BorderMapSmoothHelper.ReplaceWaterToBorder(map, borderObstacleValue);
        BorderMapSmoothHelper.ReplaceRocksToWater(map, borderRockValue, waterValue, settings.rocksToWaterFillPercent, random);
        BorderMapSmoothHelper.CreateSafeZonForTree(
            map, safeZone, borderObstacleValue, settings.minTreeDistance, settings.minTreeDistanceForEnv);
        BorderMapSmoothHelper.CreateDecorEnvironment(
            map, safeZone, borderObstacleValue, borderTreeValue, waterValue, settings.treeFillPercent, random);
    }
}
