/*
 * Picks a gate for one wave group by its sequence and the distance of the gates to the nexus, then
 * fills the group with weighted random pawns until its power is spent. PredictWave has to run
 * first, since it sets the fields that the other methods read. Pawns come from a generator seeded
 * anew at each call, the gate from RandomService, so a caller can repeat PredictWave to get
 * another gate with the same pawns.
 */
using System.Globalization;
using Halden.Combat.Maps;
using Halden.Services;
using Quillfen.Stratum.Logging;
using static Halden.Pve.Waves.WaveData;
using static Halden.Pve.Waves.WaveData.WaveConfigData;

namespace Halden.Tools.MapGenerator;

/// <summary>Draws the gate and the pawns of one group of a wave.</summary>
public sealed class PredictWaveContainer(WaveConfigData waveConfig)
{
    /// <summary>
    /// Ends the drawing when power is left but the drawn kinds have no more room.
    /// </summary>
    const int mostDraws = 100;

    RandomMapSettings randomMapSettings = null!;
    MapCell nexusPosition;
    Random random = null!;

    /// <summary>How many pawns of each kind come.</summary>
    public Dictionary<PawnConfigData, int> Wave { get; private set; } = [];
    /// <summary>The gate at which they enter.</summary>
    public MapCell Position { get; private set; }

    /// <summary>The same seed gives the same pawns; the gate is drawn anew each time.</summary>
    /// <param name="allGatesPos">Is sorted here, the nearest first.</param>
    public void PredictWave(List<MapCell> allGatesPos, int seed, MapCell nexus, RandomMapSettings config)
    {
        random = new(seed);
        nexusPosition = nexus;
        randomMapSettings = config;
        GetWavePositions(allGatesPos);
        GenerateWavePawns();
    }

    /// <summary>From 0 to 1.</summary>
    public float GetRandomValue() => MathF.ScaleB(random.Next(), -31);

    public int DistanceToNexusSort(MapCell a, MapCell b) =>
        CellGrid.Distance(a, nexusPosition).CompareTo(CellGrid.Distance(b, nexusPosition));

    void GetWavePositions(List<MapCell> allPositions)
    {
        if (allPositions.Count == 0) throw new InvalidOperationException("The map has no wave gate");
        allPositions.Sort(DistanceToNexusSort);
        // With 3 groups and 7 sorted gates, group 1 gets the nearest two, group 2 the next two and
        // group 3 the last three.
        var positions = DealGates(allPositions, randomMapSettings.waveDistribution.Count);
        var gates = positions[FindGroup()];
        // With 3 groups and only 4 gates, group 3 skips all four and gets none, so it chooses
        // among all gates instead.
        if (gates.Count == 0) gates = allPositions;
        Position = gates[RandomService.Range(0, gates.Count, usePool: false)];
    }

    /// <summary>Each group takes one gate less than there are groups, and the last one all that are left.</summary>
    static Dictionary<int, List<MapCell>> DealGates(List<MapCell> gates, int groups) =>
        Enumerable.Range(1, groups).ToDictionary(
            group => group,
            group => gates.Skip((group - 1) * (groups - 1)).Take(group < groups ? groups - 1 : gates.Count).ToList());

    int FindGroup()
    {
        var distribution = randomMapSettings.waveDistribution;
        string? key = distribution.Keys.FirstOrDefault(key => distribution[key].Contains(waveConfig.sequence));
        // TryParse also refuses the null of a sequence that no key lists. The range check ensures
        // that DealGates has made an entry for the result.
        if (int.TryParse(key, CultureInfo.InvariantCulture, out int group) && group >= 1 && group <= distribution.Count) return group;
        throw new KeyNotFoundException($"wave_distribution has no group for the sequence {waveConfig.sequence}");
    }

    void GenerateWavePawns()
    {
        Wave = [];
        float total = waveConfig.pawns.Sum(pawn => pawn.weight);
        int power = waveConfig.wavePower;
        for (int draw = 0; draw < mostDraws && power >= 1; draw++)
        {
            if (DrawPawn(total) is not { } pawn) continue;
            // A kind already in the wave is limited by its max, a new one by variety: at a variety
            // of 2, a third kind is turned down. A refused draw costs no power but counts towards
            // mostDraws.
            bool hasRoom = Wave.TryGetValue(pawn, out int count) ? count < pawn.max : Wave.Count < waveConfig.variety;
            if (!hasRoom) continue;
            Wave[pawn] = count + 1;
            // The last pawn may cost more than is left: with 3 left, a pawn of power 5 still comes
            // and ends the loop at -2.
            power -= pawn.power;
        }
    }

    PawnConfigData? DrawPawn(float totalWeight)
    {
        // With weights 1 and 3, a draw of 2.5 passes the first pawn (1) and stops at the second
        // (4).
        float drawn = GetRandomValue() * totalWeight, weights = 0;
        foreach (var pawn in waveConfig.pawns)
        {
            weights += pawn.weight;
            if (weights >= drawn) return pawn;
        }
        // Reached when the group has no pawns, or when rounding leaves the running sum just below
        // the draw.
        EngineConsole.LogError($"Failed to get a mob for wave (weight {drawn}/{totalWeight})");
        return null;
    }
}
