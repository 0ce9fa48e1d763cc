using Halden.Common;

namespace Halden.Combat.Buffs;

/// <summary>The buffs that work now. There are none yet.</summary>
public sealed class BuffController
{
    public bool IsFreeze(EntityId id) => false;
}
