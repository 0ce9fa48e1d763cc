/*
 * Checks how energy finds its way along the parent links from a root to the nodes behind it, and
 * which nodes may feed a new tower. The first three tests work on bare Node records, given to the
 * controller or to static helpers. The others put real towers on a ClientField, where the feeder
 * argument becomes the parent link.
 */
using System.Numerics;
using Game.Scenes;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Quillfen.Stratum.Events;

namespace Tests;

public class EnergyTests
{
    /// <summary>
    /// Equality goes by value, so an assertion can write the expected node anew. Position is the
    /// middle of the cell: X 17 gives 17.5.
    /// </summary>
    sealed record Node(uint Id, uint Parent, bool IsRoot = false, float X = 0, float Y = 0, bool IsValidNode = true) : IEnergyConsumer
    {
        public EntityId EntityId => new(Id);
        public EntityId ParentId => new(Parent);
        public PlayerId PlayerId => 1;
        public Vector2 Position => new(X + 0.5f, Y + 0.5f);
        public bool CanTransferEnergy => true;
        public bool CanChangeOwner => false;
        public bool HasEnergy => true;
        public void ConsumeEnergy() { }
        public override string ToString() => Id.ToString();
    }

    [Fact]
    public void Energy_flows_from_the_root_until_a_node_on_the_way_goes()
    {
        int changes = 0;
        using var field = new ClientField();
        var paths = field.Get<EnergyController>();
        field.Get<EventDispatcher>().Subscribe<OnEnergyPathsChanged>(() => changes++);
        Node root = new(1, 0, IsRoot: true), middle = new(2, 1), leaf = new(3, 2), lost = new(4, 9);

        // The leaf comes before its parent, and lost names a parent 9 that nobody registers. The
        // order of registration must not matter to the paths found after Start.
        foreach (var node in new[] { leaf, root, middle, lost }) paths.RegisterNode(node);
        Assert.False(paths.HasPathFromProvider(leaf));
        field.Start();
        Assert.Equal([root, middle, leaf], paths.GetRandomPathFromProvider(leaf).Points);
        Assert.Equal([root, leaf, root], paths.GetNeighbors(middle));
        Assert.False(paths.HasPathFromProvider(lost));

        changes = 0;
        paths.UnregisterNode(middle);
        Assert.Equal((1, true, false), (changes, paths.HasPathFromProvider(root), paths.HasPathFromProvider(leaf)));
        Assert.Equal(2, paths.GetEnergyPaths(1).Count);
    }

    [Fact]
    public void Parents_come_first_and_circles_not_at_all()
    {
        static string Order(params Node[] nodes) => string.Concat(Parents.First(nodes, node => node.EntityId, node => node.ParentId));

        Assert.Equal("123", Order(new(3, 2), new(2, 1), new(1, 0)));
        // 2 and 3 are each other's parents and drop out; the missing parent 7 does not keep 1 from
        // the list.
        Assert.Equal("1", Order(new(2, 3), new(3, 2), new(1, 7)));
    }

    [Fact]
    public void The_nearest_nodes_may_feed_a_new_tower()
    {
        var grid = new MapGrid(30, 30);
        Node corner = new(1, 0, X: 17, Y: 17), beyond = new(2, 0, X: 18, Y: 10), dark = new(3, 0, X: 10, Y: 11, IsValidNode: false);

        Node[] Find(params Node[] nodes)
        {
            var links = Connections.FindConnectNodes(grid, new(10, 10), 1,
                cell => (nodes.FirstOrDefault(node => grid.WorldToCell(node.Position) == cell), 1));
            return [.. links.Select(found => found.Node)];
        }

        // Seen from (10, 10), corner is 7 cells away on both axes and in reach, while beyond is
        // out of it with 8 on one axis, though nearer in a straight line.
        Assert.Equal([corner], Find(corner, beyond, dark));
        // A node that is not valid is offered only when no valid one is in reach.
        Assert.Equal([dark], Find(beyond, dark));
        Assert.Equal([new(4, 0, X: 10, Y: 9), new(5, 0, X: 11, Y: 10)], Find(corner, new(4, 0, X: 10, Y: 9), new(5, 0, X: 11, Y: 10)));
    }

    [Fact]
    public void A_tower_cut_off_comes_back_with_a_new_feeder()
    {
        using var field = new ClientField();
        PlayerId me = PreparedMatch.Player;
        IEntity castle = field.Tower("nexus", 4, 0, me);
        IEntity near = field.Tower("relay", 3, 4, me, feeder: castle);
        IEntity far = field.Tower("relay", 3, 7, me, feeder: near);
        field.Start();
        (bool, bool) State() => (far.GetModuleComponent<IEnergyNode>()!.IsValidNode, field.Get<MapController>().IsBuildArea(me, new(2, 7)));

        field.Run(.1);
        Assert.Equal((true, true), State());
        field.Get<EntityService>().DestroyEntity(near, null, false);
        field.Run(.1);
        Assert.Equal((false, false), State());
        // The link is renewed first; the owner stays the same, so ChangeOwner only brings the new
        // feeder.
        far.ParentId = castle.EntityId;
        ((ITower)far).ChangeOwner(me, castle);
        field.Run(.1);
        Assert.Equal((true, true), State());
    }

    [Fact]
    public void A_tower_that_was_switched_off_feeds_no_new_one_but_a_root_does()
    {
        using var field = new ClientField(ClientField.Lawn);
        IEntity castle = field.Tower("nexus", 4, 0, PreparedMatch.Player);
        IEntity relay = field.Tower("relay", 5, 5, PreparedMatch.Player, feeder: castle);
        // Links of infinite cost don't count, and Single fails unless exactly one other remains.
        EntityId Feeder() => field.Get<EnergyController>().FindConnectNodes(new(5.5f, 6.5f), PreparedMatch.Player)
            .Single(found => float.IsFinite(found.Cost)).Node.EntityId;

        Assert.Equal(relay.EntityId, Feeder());
        relay.Deactivate();
        castle.Deactivate();
        Assert.Equal(castle.EntityId, Feeder());
    }

    /// <summary>480 physics cells a minute are 1.6 build cells a second.</summary>
    [Fact]
    public void Energy_runs_to_a_new_tower_while_it_is_built()
    {
        using var field = new ClientField();
        PlayerId me = PreparedMatch.Player;
        int Packages() => Helper.FindSceneObject("energy", create: true)!.Children.Count(package => package.Active);

        // The nexus is an argument and so is placed before the relay, which stays inactive like a
        // tower still being built.
        field.Tower("relay", 6, 5, me, isActive: false, feeder: field.Tower("nexus", 4, 0, me));
        // In 2.4 s a package covers 3.84 cells and is still on its way; in 2.6 s it could cover
        // 4.16, so by then it has arrived.
        field.Run(2.4);
        Assert.Equal(1, Packages());
        field.Run(.2);
        Assert.Equal(0, Packages());
    }
}
