/*
 * Plays the server's part with JSON commands on an empty lawn and checks where units stop, which
 * cells a tower covers and whom a neutral tower joins. Each test enters a field first, because
 * Receive and Entity work on the shared one. Positions in the messages are physics cells, numbered
 * row times 55 plus column, with five to a build cell on each axis.
 */
using System.Numerics;
using Game.Scenes;
using Halden.Combat.Buffs;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Net;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>
/// The client against messages written by hand, as any server may send them. The lawn is 11 cells wide, so 55 physics
/// cells; the local player is 2, the opponent 1.
/// </summary>
public class ExchangeTests
{
    static readonly PlayerId me = PreparedMatch.Player;
    /// <summary>
    /// Null until EnterField has run, so that comes first in every test.
    /// </summary>
    ClientField field = null!;

    /// <summary>The route leads on through the wall, and nobody tells the unit to stop.</summary>
    [Fact]
    public void A_unit_stops_at_its_target_and_walks_on_by_a_new_route_only()
    {
        using var _ = EnterField();
        // 2337 is row 42, column 27, which lies in build cell (5, 8). The guard below starts in
        // the same column at row 20, and its route ends at row 70, behind the wall.
        Receive("create.entity", """{"uid": 7, "source_id": "brick_wall", "sender": 1, "level": 1, "entity_type": "tower", "position": 2337}""");
        Receive("activate.tower", """{"uid": 7}""");
        Receive("create.entity", """{"uid": 8, "source_id": "guard", "sender": 2, "level": 1, "entity_type": "pawn", "position": 1127}""");
        Receive("set_route", """{"uid": 8, "route": [1127, 3877]}""");
        Receive("change.target", """{"uid": 8, "target_uid": 7}""");
        IEntity wall = Entity(7), guard = Entity(8);

        field.Run(8);
        Assert.Equal([new MapCell(5, 8)], wall.GetPositions());
        Assert.Equal(new(27, 35), guard.PhysicPosition); // The wall's edge is at 40, and a guard reaches 5 cells.

        Receive("attack.start", """{"sender": 2, "source_uid": 8, "target_uid": 7}""");
        Receive("change.health", """{"sender": 2, "source_uid": 8, "target_uid": 7, "absolute": 12.5}""");
        Assert.Equal(12.5f, wall.GetModuleComponent<IVictim>()!.Health);
        Receive("destroy.entity", """{"sender": 1, "uid": 7, "payload": {"no_energy": false, "source_uid": 8}}""");
        // With the wall gone the old route would be open, but the guard must not take it up again.
        field.Run(2);
        Assert.Equal(new(27, 35), guard.PhysicPosition);

        Receive("set_route", """{"uid": 8, "route": [1952, 2777]}""");
        // The freeze comes after the route, so the guard holds still at row 35 and walks the 15
        // cells to row 50 once it has thawed.
        Receive("entity.freeze", """{"sender": 1, "buff": "frozen", "level": 1, "source_uid": 0, "target_uid": 8}""");
        field.Run(2);
        Assert.True(field.Get<BuffController>().IsFreeze(guard.EntityId));
        Assert.Equal(new(27, 35), guard.PhysicPosition);
        field.Run(12);
        Assert.Equal(new(27, 50), guard.PhysicPosition);
    }

    [Fact]
    public void A_wide_tower_grows_from_the_cell_that_the_server_names()
    {
        using var _ = EnterField();
        // The cards have to be in place before the tower is created from them.
        field.Publish("towers", OddTowers.Json);
        // 2057 is row 37, column 22, so build cell (4, 7). That is the lowest corner of the two by
        // two cells, whose middle is (5, 8).
        Receive("create.entity", """{"uid": 7, "source_id": "brick_wall", "sender": 2, "entity_type": "tower", "position": 2057}""");

        Assert.Equal([new(4, 7), new(5, 7), new(4, 8), new(5, 8)], Entity(7).GetPositions());
        Assert.Equal(new Vector2(5, 8), Entity(7).Position);
    }

    /// <summary>The relay on the right is older, yet the first in the row holds the well, until the server says otherwise.</summary>
    [Fact]
    public void A_neutral_tower_joins_its_nearest_neighbour_and_passes_energy_on()
    {
        using var _ = EnterField();
        field.Publish("towers", OddTowers.Json);
        var castle = field.Tower("nexus", 4, 0, me);
        IEntity well = field.Tower("old_well", 5, 5, Constants.noPlayer);
        field.Start();
        field.Run(.1);
        // Both relays touch the well and come in before the field runs again, so being first does
        // not help the right one.
        IEntity right = field.Tower("relay", 6, 5, me, feeder: castle), left = field.Tower("relay", 4, 5, me, feeder: castle);
        field.Run(.1);
        Assert.Equal((me, left.EntityId), (well.PlayerId, well.ParentId));

        Receive("capture.entity", $$"""{"sender": 2, "target_uid": {{well.EntityId}}, "invader_uid": {{right.EntityId}}}""");
        // The new relay is fed by the well, so its path shows whether the well now hangs on the
        // right relay.
        var behind = field.Tower("relay", 5, 7, me, feeder: well).GetModuleComponent<IEnergyConsumer>()!;
        field.Run(.1);
        var path = field.Get<EnergyController>().GetRandomPathFromProvider(behind).Points.Select(node => node.EntityId);
        Assert.Equal([castle.EntityId, right.EntityId, well.EntityId, behind.EntityId], path);
        Assert.True(behind.CanTransferEnergy);
    }

    /// <summary>
    /// Keeps the field for the helpers and also returns it, so that the test can dispose of it.
    /// </summary>
    ClientField EnterField()
    {
        field = new(ClientField.Lawn);
        return field;
    }

    IEntity Entity(uint id) => field.Get<EntityService>().GetEntity(new(id))!;

    void Receive(string name, string json) =>
        field.Get<QvCommandServer>().OnReceivedMessageFromServer(new() { cmd_id = $"xclient.{name}", args = JObject.Parse(json) });
}
