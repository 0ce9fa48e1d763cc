using Game.Scenes;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Paths;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Match;

namespace Tests;

public class PathTests
{
    static readonly CellBox Open = new(default, 3, 3);

    static float Step(MapCell from, MapCell to) => from.X == to.X || from.Y == to.Y ? 1 : 2;
    static AStar.Obstacle Blocked(params MapCell[] cells) => (_, _, cell) => cells.Contains(cell);

    public static TheoryData<MapCell[], MapCell, MapCell[], float> Ways => new()
    {
        { [], new(2, 2), [new(0, 0), new(1, 1), new(2, 2)], 4 },
        { [], new(2, 0), [new(0, 0), new(1, 0), new(2, 0)], 2 },
        { [new(1, 1)], new(2, 2), [new(0, 0), new(1, 0), new(2, 1), new(2, 2)], 4 },
        { [new(1, 0)], new(2, 0), [new(0, 0), new(1, 1), new(2, 0)], 4 },
        { [new(1, 0), new(0, 1)], new(1, 1), [new(0, 0), new(1, 1)], 2 },
        { [new(2, 0)], new(2, 0), [new(0, 0), new(1, 0), new(2, 0)], 2 },
        { [new(1, 0)], new(0, 0), [new(0, 0)], 0 }
    };

    [Theory, MemberData(nameof(Ways))]
    public void The_search_goes_around_what_is_blocked(MapCell[] blocked, MapCell goal, MapCell[] expected, float cost)
    {
        Assert.Equal(cost, new AStar(Open, Blocked(blocked), Step).FindPath(null, null, default, goal, out var path));
        Assert.Equal(expected, path);
    }

    [Fact]
    public void A_goal_behind_walls_has_no_way()
    {
        Assert.Null(new AStar(Open, Blocked(new(1, 0), new(1, 1), new(0, 1)), Step).FindPath(default, new MapCell(2, 2)));
        Assert.Null(new AStar(Open, Blocked(), Step).FindPath(default, new MapCell(5, 5)));
    }

    [Fact]
    public void The_cache_answers_both_directions_until_it_is_cleared()
    {
        int searches = 0;
        var search = new AStarCached(Open, (_, _, _) => ++searches < 0, Step);
        var there = search.FindPath(default, new MapCell(2, 1));
        int once = searches;

        Assert.Same(there, search.FindPath(default, new MapCell(2, 1)));
        Assert.Equal(Enumerable.Reverse(there!), search.FindPath(new MapCell(2, 1), default));
        Assert.Equal(once, searches);
        search.ClearCache();
        search.FindPath(default, new MapCell(2, 1));
        Assert.True(searches > once);
    }

    [Fact]
    public void A_graph_gives_its_cheapest_way()
    {
        float[,] graph = new float[4, 4];
        (graph[0, 1], graph[1, 2], graph[0, 2]) = (1, 1, 3);
        var search = new DijkstrasAlgorithm<string>(graph, ["a", "b", "c", "d"]);

        var way = search.FindPath("a", "c");
        Assert.Equal((true, 2f, "abc"), (way.IsValid, way.Weight, string.Concat(way.Points)));
        var none = search.FindPath("a", "d");
        Assert.Equal((false, 0f, "d"), (none.IsValid, none.Weight, string.Concat(none.Points)));
        Assert.Equal("Node isn't a part of graph: x", Assert.Throws<ArgumentException>(() => search.FindPath("x", "a")).Message);
    }

    /// <summary>Guards walk round towers. Where there is no way round, they come through.</summary>
    [Fact]
    public void Ways_lead_round_towers_until_they_close_the_field()
    {
        using var field = new ClientField(ClientField.Lawn);
        PlayerId me = PreparedMatch.Player, enemy = PreparedMatch.Enemy;
        var ways = field.Get<PathFinder>();
        var castle = field.Tower("nexus", 4, 14, enemy);
        var guard = field.Unit("guard", new(5.5f, 4.5f), me).GetModuleComponent<IMovable>()!;
        MapCell[] Way() => [.. ways.FindPathToMainTower(guard).Points.Select(Map.WorldToCell)];

        Assert.Equal([.. Enumerable.Range(4, 12).Select(y => new MapCell(5, y))], Way());
        field.Get<GameService>().SetGameMode(GameModeEnum.PvE); // They come in curves,
        var curves = Enumerable.Range(0, 20).Select(_ => Way()).ToArray();
        Assert.All(curves, way => Assert.Equal((new MapCell(5, 4), new MapCell(5, 15)), (way[0], way[^1])));
        Assert.True(curves.Select(way => string.Concat(way)).Distinct().Count() > 1);
        field.Get<GameService>().SetGameMode(GameModeEnum.Practice); // else straight on.
        var wall = Enumerable.Range(0, 10).Select(x => field.Tower("brick_wall", x, 8, enemy)).ToArray();
        Assert.Contains(new MapCell(10, 8), Way());
        field.Tower("brick_wall", 10, 8, enemy);
        Assert.Contains(new MapCell(5, 8), Way());
        field.Get<EntityService>().DestroyEntity(wall[0], null, false);
        Assert.Contains(new MapCell(0, 8), Way());

        field.Get<EntityService>().DestroyEntity(castle, null, false);
        Assert.All(Enumerable.Range(0, 20).Select(_ => Way()), way => Assert.All(way, cell => Assert.True(Map.Grid.Contains(cell))));
    }
}
