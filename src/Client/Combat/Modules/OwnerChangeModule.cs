using Halden.Combat.Entities;
using Halden.Common;

namespace Halden.Combat.Modules;

/// <summary>What a tower does whenever it has changed hands.</summary>
public sealed class OwnerChangeModule : BuffModule
{
    public override void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner) => Run();
}
