using System.Numerics;
using Halden.Combat.Entities;
using Halden.Common;

namespace Halden.Combat.Parts;

/// <summary>Runs lists of parts for one entity. The parts do nothing yet.</summary>
public sealed class PartActivator(string name, EntityId entityId)
{
    /// <summary>False when the list was broken off.</summary>
    public Task<bool> DoParts(IEntity attacker, IEntity target, IReadOnlyList<Part> parts, Vector3 muzzleDelta, CancellationToken token) => Task.FromResult(true);

    public override string ToString() => $"{name} ({entityId})";
}
