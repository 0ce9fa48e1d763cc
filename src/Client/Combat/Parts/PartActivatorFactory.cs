using Halden.Common;

namespace Halden.Combat.Parts;

public sealed class PartActivatorFactory
{
    /// <param name="name">For the log: what runs the parts.</param>
    public PartActivator Create(string name, EntityId entityId) => new(name, entityId);
}
