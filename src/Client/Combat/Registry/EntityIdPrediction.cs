using System.Globalization;
using Halden.Combat.Entities;
using Halden.Common;
using Quillfen.Network.Packages;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Registry;

/// <summary>Names towers that the client makes by itself: a hash of who builds what where, and of how many before.</summary>
public sealed class EntityIdPrediction
{
    readonly Dictionary<FactionEnum, uint> lastEntityIds = [];

    /// <param name="cell">Index of the map cell.</param>
    public EntityId NextEntityId(CardId sourceId, int cell, PlayerId playerId, FactionEnum faction)
    {
        uint count = Math.Max(unchecked(lastEntityIds.GetValueOrDefault(faction) + 1), 1);
        lastEntityIds[faction] = count;
        string text = string.Create(CultureInfo.InvariantCulture, $"{playerId.Value}{cell}{sourceId.Value}{count}");
        uint hash = HashJenkinsOneAtTime(text);
        EngineConsole.Log($"Generate hash {hash} for {text}");
        return new(hash);
    }

    public static uint HashJenkinsOneAtTime(string text) => JenkinsOneAtTimeCalculator.GetHashCode(text);
}
