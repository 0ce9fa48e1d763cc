using Halden.Match.Commands;
using Server.Combat;
using Server.Combat.Modes;
using Server.Matches;

namespace Server.Survival;

/// <summary>
/// Brings a client back into a siege. It plays its whole intro again, so it gets a battle that stands still on a clock
/// set back by the start delay, then the owners of the springs, and the routes when the intro is over.
/// </summary>
static class SiegeSnapshot
{
    public static OnMatchStartCommand Resumed(Siege siege, PlayerFeed feed)
    {
        var command = Snapshot.Resumed(siege.Battle, feed);
        command.inGameTime = siege.Battle.PlayTime;
        command.matchTimeStamp = siege.Battle.PlayTime;
        command.routes = [];
        var saved = command.savedMatchData!;
        if (siege.Player.BonusCard is { } card) saved.bonusCardSourceId = new(card);
        saved.unFoggedTiles = [.. siege.RevealedCells.Select(feed.Index)];
        // The client counts the capacity of a spring only when it changes hands.
        foreach (var spring in siege.Battle.NeutralTowers.Select(tower => saved.towers[tower.EntityId]))
        {
            spring.factionIndex = 0;
            spring.parentId = default;
        }
        return command;
    }

    /// <summary>The battle itself is not touched by this, or its recording would no longer fit.</summary>
    public static IEnumerable<OnEntitySetRouteCommand> Routes(Siege siege) =>
        siege.Battle.Sides.SelectMany(side => side.Pawns).Where(pawn => pawn.Route != null).Select(pawn => new OnEntitySetRouteCommand
        {
            entityId = pawn.EntityId,
            route = [.. pawn.Route!.Rest.Prepend(pawn.PhysicPosition).Select(siege.Battle.Field.Grid.GetIndex)]
        });
}
