using Engine;
using Halden.Combat.Modules;
using Halden.Common;
using Halden.Match;

namespace Halden.Combat.Parts;

public sealed class PartActivatorFactory(Scope container)
{
    [ZInject] readonly GameService gameService = null!;

    readonly Prepared<Part> definitions = new(container);

    /// <param name="name">For the log: what runs the parts.</param>
    public PartActivator Create(string name, EntityId entityId) => new(name, entityId, definitions, gameService);
}
