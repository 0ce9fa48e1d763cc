/*
 * Gives a unit its route as indices of physics cells, which GetPath turns into a path of cells in
 * the same order.
 */
using Halden.Combat.Maps;
using Halden.Combat.Paths;
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.set_route")]
public sealed class OnEntitySetRouteCommand : IData
{
    [DataName("uid")] public EntityId entityId;
    /// <summary>Indices of physics cells, first the one where the unit stands.</summary>
    [DataName("route")] public int[]? route;

    public EntityId EntityId => entityId;

    /// <summary>
    /// Without a route the path is built from null, not from an empty array.
    /// </summary>
    public Path<PhysicsCell> GetPath() => new(route?.Select(Map.PhysicsGetPosition).ToArray());

    public override string ToString() => $"uid: {entityId}; route length: {route?.Length ?? 0};";
}
