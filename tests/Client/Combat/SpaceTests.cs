using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Projectiles;
using Halden.Combat.Registry;

namespace Tests;

public class SpaceTests
{
    sealed record Body(PhysicsCell PhysicPosition, float PhysicsRadius) : IBody;

    [Fact]
    public void The_nearest_cell_is_the_first_of_the_closest_in_row_order()
    {
        foreach (float radius in new[] { -1, 0, 0.5f, 1, 1.5f, 2, 2.9f, 7 })
            for (int x = -9; x <= 9; x++)
                for (int y = -9; y <= 9; y++)
                {
                    var from = new PhysicsCell(x, y);
                    var expected = MathUtils.OverlapCells(default, radius).DefaultIfEmpty().MinBy(from.DistanceSquared);
                    Assert.Equal(expected, MathUtils.GetNearest(from, default, radius));
                }
        Assert.Equal(new(-1, 0), MathUtils.GetFarther(new(10, 0), default, 1));
    }

    [Fact]
    public void Circles_and_lines_cover_whole_cells()
    {
        Assert.Equal([new(0, -1), new(-1, 0), new(0, 0), new(1, 0), new(0, 1)], MathUtils.OverlapCells(default, 1));
        Assert.Equal(9, MathUtils.OverlapCells(default, 1.5f).Count());
        Assert.Equal([2, 2, 2, 2, 4, 4, 4, 4], MathUtils.OverlapCells(new(5, 5), 2, 1).Select(new PhysicsCell(5, 5).DistanceSquared).Order());
        Assert.Equal([new(0, 0), new(1, 0), new(1, 1), new(2, 1)], MathUtils.RaycastCells(0, 0, 2, 1));
    }

    [Fact]
    public void A_body_is_met_at_its_edge()
    {
        Body near = new(new(5, 0), 2), far = new(new(6, 0), 2), up = new(new(0, 7), 0);
        Body[] all = [near, far, up];

        Assert.Equal([near], MathUtils.Overlap(all, default, 3));
        Assert.Empty(MathUtils.Overlap(all, default, 3, except: near));
        Assert.Equal([near, far], MathUtils.OverlapRect(all, default, new(4, 0)));
        Assert.Equal([up], MathUtils.BoxOverlap(all, default, new(0, 2), new(0, 3)));
        Assert.Equal([new Body(default, 0)], MathUtils.BoxOverlap([new(default, 0), near], default, default, new(3, 3)));
    }

    [Fact]
    public void Shots_lead_their_target_without_taking_longer()
    {
        var grid = new MapGrid(20, 20);
        Vector2 from = new(0.5f, 0.5f), target = new(4.5f, 0.5f);

        var still = Flight.Aim(grid, from, target, 0, default, 300);
        var moving = Flight.Aim(grid, from, target, 0, new(0, 0.5f), 300);
        Assert.Equal((target, 4), (still.End, still.Seconds));
        Assert.Equal((true, 4), (moving.End.Y > 2, moving.Seconds));
        Assert.Equal(target, Flight.Aim(grid, from, target, 0, new(0, 2), 300).End);
        // From a muzzle halfway to the target, the shot meets it after half of its way.
        var fromMuzzle = Flight.Aim(grid, from, target, 0, new(0, 0.5f), 300, muzzle: new(2, 0));
        Assert.Equal((moving.End.Y - target.Y) / 2, fromMuzzle.End.Y - target.Y, .001);
        Assert.Equal(4, fromMuzzle.Seconds);
        Assert.Equal(0, Flight.Aim(grid, from, from, 0, default, 300).Seconds);
    }

    [Fact]
    public void Both_sides_draw_the_same_numbers()
    {
        var ids = new EntityIdPrediction();
        var first = ids.NextEntityId(new("archer|3"), 103, 42, FactionEnum.Player);
        Assert.Equal(EntityIdPrediction.HashJenkinsOneAtTime("42103archer1"), first.Value);
        Assert.Equal(EntityIdPrediction.HashJenkinsOneAtTime("42103archer2"), ids.NextEntityId(new("archer"), 103, 42, FactionEnum.Player).Value);
        Assert.Equal(0xca2e9442u, EntityIdPrediction.HashJenkinsOneAtTime("a"));

        var sequences = new EntitySequences();
        uint state = unchecked((100001u * 73129 + 95121) % 8);
        Assert.Equal((int)state, sequences.Next(new(100001), 8));
        Assert.Equal((int)((state * 73129 + 95121) % 8), sequences.Next(new(100001), 8));
    }
}
