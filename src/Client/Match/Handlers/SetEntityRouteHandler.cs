/*
 * Sends a movable entity along the path that the server gives. An invalid path is logged and not
 * set.
 */
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class SetEntityRouteHandler : EntityHandler<OnEntitySetRouteCommand>
{
    protected override void OnCommandReceived(OnEntitySetRouteCommand command)
    {
        if (entityService.Find(command.EntityId) is not { } entity || entity.GetModule<IMovable>("movable") is not { } mover) return;
        var path = command.GetPath();
        if (!path.IsValid)
        {
            EngineConsole.LogError($"Path invalid for {command.EntityId}");
            return;
        }
        var here = Map.PhysicsWorldToCell(entity.Position);
        if (path.Points is [var start, ..] && start != here)
        {
            // Serves the log alone: a local cell of (12, 7) against a start of (10, 7) gives (2,
            // 0). The path is then set as it came, without a correction.
            var delta = new PhysicsCell(here.X - start.X, here.Y - start.Y);
            EngineConsole.Log($"[{entity.EntityId} - {entity.SourceId}] Move Delta {delta} (local {here} vs {start})");
        }
        mover.SetPath(path);
    }
}
