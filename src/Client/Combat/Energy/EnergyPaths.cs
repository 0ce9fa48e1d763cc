using Halden.Combat.Paths;
using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>The way of the energy from a root to each node: the parent's way and the node itself.</summary>
public sealed class EnergyPaths(Action<PlayerId> changed)
{
    readonly List<IEnergyConsumer> consumers = [];
    readonly Dictionary<IEnergyConsumer, Path<IEnergyNode>> paths = [];

    public void RegisterNode(IEnergyConsumer node)
    {
        consumers.Add(node);
        CreatePathFor(node);
    }

    /// <summary>Drops the node's path and all through it. Those behind it stay known, without energy.</summary>
    public void UnregisterNode(IEnergyConsumer node)
    {
        consumers.Remove(node);
        foreach (var (owner, path) in paths.ToArray())
            if (owner == node || path.Points.Contains(node))
                paths.Remove(owner);
        changed(node.PlayerId);
    }

    /// <summary>For nodes that came before those that feed them.</summary>
    public void Rebuild()
    {
        foreach (var node in Parents.First(consumers.ToArray(), node => node.EntityId, node => node.ParentId)) CreatePathFor(node);
    }

    public List<Path<IEnergyNode>> GetEnergyPaths(PlayerId player) =>
        [.. consumers.Where(node => node.PlayerId == player && paths.ContainsKey(node)).Select(node => paths[node])];

    public bool HasPathFromProvider(IEnergyConsumer node) =>
        paths.TryGetValue(node, out var path) && path is { IsValid: true, Points: [{ IsRoot: true }, ..] };

    /// <summary>An empty path when the node gets no energy.</summary>
    public Path<IEnergyNode> GetPathFromProvider(IEnergyConsumer node) => HasPathFromProvider(node) ? paths[node] : new();

    /// <summary>The nodes before and behind it on every path through it, with repeats.</summary>
    public IEnumerable<IEnergyNode> GetNeighbors(IEnergyNode node)
    {
        foreach (var path in paths.Values)
        {
            var i = Array.IndexOf(path.Points, node);
            if (i > 0) yield return path.Points[i - 1];
            if (i >= 0 && i < path.Points.Length - 1) yield return path.Points[i + 1];
        }
    }

    void CreatePathFor(IEnergyConsumer node)
    {
        var owner = node.PlayerId;
        var parent = consumers.Find(other => other.EntityId == node.ParentId);
        if (parent == null) paths[node] = new([node]);
        else if (paths.TryGetValue(parent, out var path)) paths[node] = new([.. path.Points, node]);
        else return;
        changed(owner);
    }
}
