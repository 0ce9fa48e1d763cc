/*
 * Checks the arithmetic and the layers of a map without a client or a match: world points, map
 * cells and the finer physics cells, a grid of objects, the ground on which players may build, and
 * the fog. Each test makes its own small object and compares it with numbers that can be worked
 * out by hand.
 */
using Halden.Combat.Maps;
using Halden.Common;
using Quillfen.Stratum.Logging;

namespace Tests;

public class GridTests
{
    [Fact]
    public void Points_cells_and_indices_convert_into_each_other()
    {
        var grid = new MapGrid(12, 20);

        // Numbers run along the rows: 2 rows of 12 plus 3 make 27. A map cell is 5 physics cells
        // wide, so a row has 60 of them and 65 is (5, 1). A point left of the map is rounded down
        // to -1, not toward zero.
        Assert.Equal(27, grid.GetIndex(new MapCell(3, 2)));
        Assert.Equal(new MapCell(0, 1), grid.GetPosition(12));
        Assert.Equal(new PhysicsCell(5, 1), grid.PhysicsGetPosition(65));
        Assert.Equal(new MapCell(-1, 0), grid.WorldToCell(new(-0.1f, 0.5f)));
        // A map cell turns into its middle physics cell: 3 * 5 + 2 = 17 and 2 * 5 + 2 = 12.
        Assert.Equal(new PhysicsCell(17, 12), grid.GlobalToPhysics(new(3, 2)));
        for (int index = 0; index < grid.PhysicsWidth * grid.PhysicsHeight; index++)
        {
            var cell = grid.PhysicsGetPosition(index);
            Assert.Equal(cell, grid.PhysicsWorldToCell(grid.CellToWorld(cell)));
            Assert.Equal(cell, grid.PhysicsWorldToCell(grid.CellCorner(cell)));
        }
    }

    [Theory]
    [InlineData(0.3f, 1)]
    [InlineData(0.8f, 4)]
    [InlineData(0.9f, 4)]
    [InlineData(1.5f, 7)]
    public void Lengths_in_physics_cells_are_rounded_down(float length, int expected) =>
        Assert.Equal(expected, new MapGrid(1, 1).PhysicsSize(length));

    [Fact]
    public void A_cell_grid_keeps_its_columns_together_and_holds_one_object_in_each_layer()
    {
        var grid = new MapController.Map<string>(new(10, 20), new(3, 2, 1));
        grid.AddItem(new MapCell(12, 20), "late");
        grid.AddItem(new MapCell(10, 21), "early");

        Assert.Equal([("early", new MapCell(10, 21)), ("late", new MapCell(12, 20))], grid.Positions());
        Assert.Equal("Already item in (12, 20)", Assert.Throws<InvalidOperationException>(() => grid.AddItem(new MapCell(12, 20), "other")).Message);
        var warnings = new List<ConsoleLineKind>();
        void Hear(string text, string stackTrace, ConsoleLineKind kind) => warnings.Add(kind);
        EngineConsole.Received += Hear;
        // Column 11 is empty and column 13 lies past the three that start at 10. Both give null,
        // but only one warning is heard for the two.
        Assert.Null(grid.GetItem(new MapCell(11, 20)));
        Assert.Null(grid.GetItem(new MapCell(13, 20)));
        EngineConsole.Received -= Hear;
        Assert.Equal([ConsoleLineKind.Warning], warnings);
        Assert.False(grid.RemoveItem(new MapCell(12, 20), "other"));
        Assert.True(grid.RemoveItem(new MapCell(12, 20), "late"));
        Assert.False(grid.HasItem(new(12, 20)));
    }

    [Fact]
    public void Areas_overlap_and_go_in_any_order()
    {
        PlayerId me = 7, other = 8;
        var areas = new BuildAreas([me, other], default, new(30, 30, 1));
        var tower = new Square(me, new(10, 10), BlocksAll: true);
        var next = new Square(me, new(14, 10), BlocksAll: false);
        var nobodys = new Square(0, new(20, 20), BlocksAll: false);

        foreach (var area in new[] { tower, next, nobodys })
        {
            areas.ExpandBlockArea(area);
            areas.ExpandBuildArea(area);
        }
        // Along row 10 the tower builds on 5 to 15 and blocks 8 to 12; next builds on 9 to 19 and
        // blocks 12 to 16. So 12 and 9 are blocked and 7 is open.
        Assert.Equal([false, false, true], new[] { 12, 9, 7 }.Select(x => areas.IsBuildArea(me, new(x, 10))));
        Assert.False(areas.IsBuildArea(other, new(7, 10)));

        areas.ShrinkBuildArea(tower);
        areas.ShrinkBlockArea(tower);
        Assert.Equal([true, true, false], new[] { 11, 9, 7 }.Select(x => areas.IsBuildArea(me, new(x, 10))));
        // The 11 by 11 cells around next, less the 5 by 5 that it blocks; nobody's square adds
        // nothing.
        Assert.Equal(11 * 11 - 5 * 5, areas.GetBuildArea(me).Count());

        // This cell was open just above. The update with false must not cancel the one with true,
        // which closes it.
        areas.UpdateBlockArea([new(9, 10)], false, [me]);
        areas.UpdateBlockArea([new(9, 10)], true, [me]);
        Assert.False(areas.IsBuildArea(me, new(9, 10)));
    }

    [Fact]
    public void Towers_reveal_discs_of_the_fog()
    {
        var fog = new FogMap(default, new(10, 10, 1));
        fog.SetVisibleFrom(new(5, 5), 2);

        // The rim belongs to the disc: (5, 3) is exactly 2 away, while (4, 3) has a squared
        // distance of 5 against 4. Such a disc has 13 cells, hence 0.13 of 100.
        Assert.Equal([true, true, false, false], new MapCell[] { new(5, 3), new(6, 6), new(4, 3), new(7, 7) }.Select(fog.IsVisible));
        Assert.Equal(0.13f, fog.GetExploredArea(_ => true));
        Assert.Equal(0, fog.GetExploredArea(_ => false));
    }

    sealed record Square(PlayerId PlayerId, MapCell Cell, bool BlocksAll) : IBuildArea
    {
        public bool IsBlockForAll => BlocksAll;
        public IEnumerable<MapCell> GetBuildArea() => GetBuildArea(Cell);
        public IEnumerable<MapCell> GetBuildArea(MapCell cell) => Helper.GetArea(cell, 5, 0);
        public IEnumerable<MapCell> GetBlockArea() => GetBlockArea(Cell);
        public IEnumerable<MapCell> GetBlockArea(MapCell cell) => Helper.GetArea(cell, 2, 0);
    }
}
