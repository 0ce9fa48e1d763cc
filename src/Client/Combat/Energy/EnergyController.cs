using System.Numerics;
using Engine;
using Halden.Combat.Maps;
using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>The energy network of both players as the client sees it.</summary>
public sealed class EnergyController
{
    [ZInject] readonly MapController mapController = null!;

    /// <summary>What may feed a tower there at the least cost.</summary>
    public IEnumerable<(IEnergyNode Node, float Cost)> FindConnectNodes(Vector2 position, PlayerId playerId) =>
        Connections.FindConnectNodes(Map.Grid, Map.WorldToCell(position), playerId, cell =>
            mapController.GetEntity(cell) is { IsValid: true } tower ? (tower.GetModuleComponent<IEnergyNode>(), tower.Size) : (null, 0));
}
