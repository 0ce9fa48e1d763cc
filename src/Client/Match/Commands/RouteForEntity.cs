using Halden.Combat.Maps;
using Halden.Combat.Paths;
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

public sealed class RouteForEntity : IData
{
    [DataName("id")] public EntityId entityId;
    /// <summary>Indices of physics cells.</summary>
    [DataName("route")] public int[]? route;
    /// <summary>Where on the route the unit is.</summary>
    [DataName("cur_node")] public int currentNode;

    public Path<PhysicsCell> GetPath() => new(route?.Skip(currentNode).Select(Map.PhysicsGetPosition).ToArray());
}
