using Halden.Common;
using Halden.Match;

namespace Halden.Combat.Parts;

public sealed class PartActivatorFactory(PartFactory partFactory, GameService gameService)
{
    /// <param name="name">For the log: what runs the parts.</param>
    public PartActivator Create(string name, EntityId entityId) => new(name, entityId, partFactory, gameService);
}
