/*
 * Works in two passes: a region that requires no other gets 1, the rest are queued and numbered by
 * following their requirements back to a numbered region. FindNumber recurses and stores the
 * numbers it finds on the way. If C requires B and B requires A, a search from C meets A with 1,
 * stores 2 for B and returns 3 for C, in whatever order the data lists them.
 */
using Halden.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Pve;

/// <summary>Numbers the regions along the road: each has one more than the region that its conditions name.</summary>
public sealed class RegionNumbers
{
    public const int None = -1;
    const int longestChain = 30;

    readonly Dictionary<string, int> numbers = [];
    /// <summary>With the region that each one requires.</summary>
    readonly OrderedDictionary<string, string> unnumbered = [];

    public RegionNumbers(Dictionary<string, PveRegionData?> regions)
    {
        foreach (var (id, data) in regions)
        {
            string? required = data!.requirements
                .FirstOrDefault(req => req.type == RequirementData.RequirementTypeEnum.IsRegionCompleted)?.item;
            numbers[id] = required == null ? 1 : None;
            if (required != null) unnumbered[id] = required;
        }
        while (unnumbered.Count > 0)
        {
            var (id, required) = unnumbered.GetAt(0);
            numbers[id] = FindNumber(id, required, count: 1);
            unnumbered.Remove(id);
        }
    }

    public int this[string regionId] => numbers[regionId];

    int FindNumber(string regionId, string requiredRegionId, int count)
    {
        // Regions that require each other would recurse for ever; the count grows by one a step,
        // so step 31 throws.
        if (count > longestChain) throw new StackOverflowException($"Failed to find '{requiredRegionId}' for '{regionId}'");
        if (!numbers.TryGetValue(requiredRegionId, out int number))
            return Fail(regionId, "Required region not found " + requiredRegionId);
        if (number != None) return number + 1;
        if (!unnumbered.TryGetValue(requiredRegionId, out string? further))
            return Fail(regionId, "Required region not found or already assign for " + requiredRegionId);
        numbers[requiredRegionId] = FindNumber(requiredRegionId, further, count + 1);
        return numbers[requiredRegionId] + 1;
    }

    int Fail(string regionId, string reason)
    {
        EngineConsole.LogError(reason);
        // Without this a region that failed in the middle of a chain would be tried, and logged, a
        // second time.
        unnumbered.Remove(regionId);
        return None;
    }
}
