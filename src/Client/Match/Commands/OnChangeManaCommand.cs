/*
 * Carries the local player's new mana together with what the sources gave. Parse turns the list of
 * sources, as it was read, into a dictionary by entity.
 */
using Halden.Common;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Commands;

[CommandData("xclient.mana.change")]
public sealed class OnChangeManaCommand : IData, ICustomData
{
    /// <summary>The local player's new mana.</summary>
    [DataName("mana")] public int manaCount;
    [DataName("sources")] public ManaChangeSource[] sourceList = [];

    /// <summary>What each source gave.</summary>
    public OrderedDictionary<EntityId, int> Sources { get; } = [];

    /// <summary>
    /// Needs sourceList filled beforehand. The first entry of an id wins: after 5 and then 3 from
    /// the same entity, Sources keeps 5 and the second is logged.
    /// </summary>
    public void Parse(DataParser parser, JToken token)
    {
        foreach (var source in sourceList)
            if (!Sources.TryAdd(source.entityId, source.delta)) EngineConsole.LogError($"Already mana source with id {source.entityId}");
    }
}

/// <summary>What one source gave.</summary>
public sealed class ManaChangeSource : IData
{
    [DataName("uid")] public EntityId entityId;
    [DataName("delta")] public int delta;
}
