/*
 * Piles six guards on one spot of an empty lawn and compares their logical position with the pose
 * of their views, first while they crowd and then after all but one are destroyed.
 */
using System.Numerics;
using Game.Scenes;
using Halden.Combat.Entities;
using Halden.Combat.Registry;

namespace Tests;

public class CrowdSpacingTests
{
    [Fact]
    public void Units_on_one_point_are_drawn_apart_but_stay_where_they_are_and_the_last_one_returns()
    {
        using var field = new ClientField(ClientField.Lawn);
        IPawn[] crowd = [.. Enumerable.Range(0, 6).Select(_ => field.Unit("guard", new(5.5f, 8.5f), PreparedMatch.Player))];
        var place = crowd[0].Position;
        field.Run(1);

        Assert.All(crowd, unit => Assert.Equal(place, unit.Position));
        var gaps = from one in crowd from other in crowd where one != other select Vector2.Distance(Drawn(one), Drawn(other));
        Assert.InRange(gaps.Min(), .55f, 1);

        foreach (var unit in crowd[1..]) field.Get<EntityService>().DestroyEntity(unit, null, noEnergy: false);
        field.Run(3);
        Assert.InRange(Vector2.Distance(place, Drawn(crowd[0])), 0, .05f);
    }

    /// <summary>
    /// The view's Y is its height, so its X and Z are set against the X and Y of the field.
    /// </summary>
    static Vector2 Drawn(IPawn unit)
    {
        var point = unit.GetViewTransform()!.Pose.Position;
        return new(point.X, point.Z);
    }
}
