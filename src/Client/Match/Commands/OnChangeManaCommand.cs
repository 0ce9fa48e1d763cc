using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.mana.change")]
public sealed class OnChangeManaCommand : IData
{
    /// <summary>The local player's new mana.</summary>
    [DataName("mana")] public int manaCount;
    [DataName("sources")] public ManaChangeSource[] sourceList = [];
}

/// <summary>What one source gave.</summary>
public sealed class ManaChangeSource : IData
{
    [DataName("uid")] public EntityId entityId;
    [DataName("delta")] public int delta;
}
