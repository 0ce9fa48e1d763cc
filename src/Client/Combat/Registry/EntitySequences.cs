using Halden.Common;

namespace Halden.Combat.Registry;

/// <summary>A random sequence for each entity, the same on client and server.</summary>
public sealed class EntitySequences
{
    readonly Dictionary<EntityId, uint> states = [];

    public int Next(EntityId entityId, int maxExclusive)
    {
        uint value = unchecked(states.GetValueOrDefault(entityId, entityId.Value) * 73129 + 95121);
        if (maxExclusive != 0) value %= (uint)maxExclusive;
        states[entityId] = value;
        return (int)value;
    }
}
