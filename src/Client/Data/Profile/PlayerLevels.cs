using Quillfen.Stratum.Logging;

namespace Halden.Data.Profile;

/// <summary>Turns experience into levels. All amounts are totals since the first day.</summary>
public sealed class PlayerLevels(PlayerLevelData data)
{
    readonly SortedDictionary<int, PlayerLevelData.LevelData> levels = new(data.levels);

    public int GetLevel(int total)
    {
        foreach (var (level, range) in levels)
            if (range.expRange[0] > total) return level - 1;
        return levels.Count;
    }

    /// <summary>The total at which a level begins; for one that does not exist that of the nearest.</summary>
    public int GetTotal(int level) => levels[Math.Clamp(level, 1, levels.Count)].expRange[0];

    /// <summary>What of the total was collected within the level that it reaches.</summary>
    public int GetExpWithinLevel(int total)
    {
        foreach (var (_, range) in levels)
        {
            if (range.expRange.Length < 2) return 0;
            if (range.expRange[1] > total) return total - range.expRange[0];
        }
        return total;
    }

    /// <summary>What it takes from the level before to this one.</summary>
    public int GetReqExp(int level)
    {
        if (level == 1) return 0;
        if (level == levels.Count + 1) return levels.GetValueOrDefault(levels.Count)?.expRange.FirstOrDefault() ?? 0;
        int? start = GetStart(level, "For player level {0} not found data!");
        int? previous = start is null ? null : GetStart(level - 1, $"For player level {level} not found previous level!");
        return previous is null ? int.MaxValue : start!.Value - previous.Value;
    }

    public bool IsMax(int level) => !levels.ContainsKey(level + 1);

    int? GetStart(int level, string missing)
    {
        if (!levels.TryGetValue(level, out var range)) EngineConsole.LogError(string.Format(missing, level));
        else if (range.expRange.Length == 0) EngineConsole.LogError($"For player level {level} exp range corrupted!");
        else return range.expRange[0];
        return null;
    }
}
