using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Paths;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Settings;
using Halden.Match;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Energy;

/// <summary>
/// The energy network of both players as the client sees it. The path of a node is its parent's path and the node itself.
/// </summary>
public sealed class EnergyController : IInitializable, IDisposable
{
    [ZInject] readonly EnergyPackageBehaviour.Factory packageFactory = null!;
    [ZInject] readonly EnergyPackageBehaviour.EnemyFactory enemyPackageFactory = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;

    readonly List<IEnergyConsumer> consumers = [];
    readonly Dictionary<IEnergyConsumer, Path<IEnergyNode>> paths = [];

    /// <summary>All towers of the beginning are there and have found each other: from now on, who has no path has no energy.</summary>
    public bool IsInitService { get; private set; }

    public void Initialize()
    {
        eventDispatcher.Subscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
    }

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnEntityCreated>(OnEntityCreated);
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
    }

    public void RegisterNode(IEnergyNode node)
    {
        if (node is not IEnergyConsumer consumer) return;
        consumers.Add(consumer);
        CreatePathFor(consumer);
    }

    /// <summary>Drops the node's path and all through it. Those behind it stay known, without energy.</summary>
    public void UnregisterNode(IEnergyNode node)
    {
        if (node is IEnergyConsumer consumer) consumers.Remove(consumer);
        RemovePathFor(node);
    }

    public List<Path<IEnergyNode>> GetEnergyPaths(PlayerId player) =>
        [.. consumers.Where(node => node.PlayerId == player && paths.ContainsKey(node)).Select(node => paths[node])];

    public bool HasPathFromProvider(IEnergyConsumer node) => GetProvider(node) != null;

    /// <summary>The root that the node gets its energy from.</summary>
    public IEnergyNode? GetProvider(IEnergyConsumer node) =>
        paths.GetValueOrDefault(node) is { IsValid: true, Points: [{ IsRoot: true } root, ..] } ? root : null;

    /// <summary>A node has one path at most; an empty one when it gets no energy.</summary>
    public Path<IEnergyNode> GetRandomPathFromProvider(IEnergyConsumer node) => GetRandomPathFromProvider(node, out _);

    public Path<IEnergyNode> GetRandomPathFromProvider(IEnergyConsumer node, out IEnergyNode? provider)
    {
        provider = GetProvider(node);
        return provider == null ? new() : paths[node];
    }

    /// <summary>The nodes before and behind it on every path through it, with repeats.</summary>
    public IEnumerable<IEnergyNode> GetNeighbors(IEnergyNode node)
    {
        foreach (var path in paths.Values)
        {
            int i = Array.IndexOf(path.Points, node);
            if (i > 0) yield return path.Points[i - 1];
            if (i >= 0 && i < path.Points.Length - 1) yield return path.Points[i + 1];
        }
    }

    public float GetEnergyDeliveryCost(MapCell cell, IEnergyNode node) =>
        Connections.GetEnergyDeliveryCost(Map.Grid, cell, node, entityService.GetEntity(node.EntityId)?.Size ?? 1);

    /// <summary>What may feed a tower there at the least cost.</summary>
    public IEnumerable<(IEnergyNode Node, float Cost)> FindConnectNodes(Vector2 position, PlayerId playerId) =>
        Connections.FindConnectNodes(Map.Grid, Map.WorldToCell(position), playerId, cell =>
            mapController.IsValidPosition(cell) && mapController.GetEntity(cell) is { IsValid: true } tower
                ? (tower.GetModuleComponent<IEnergyNode>(), tower.Size)
                : (null, 0));

    void CreatePathFor(IEnergyConsumer node)
    {
        var parent = consumers.Find(other => other.EntityId == node.ParentId);
        if (parent == null) paths[node] = new([node]);
        else if (paths.TryGetValue(parent, out var path)) paths[node] = new([.. path.Points, node]);
        else return;
        eventDispatcher.Trigger(new OnEnergyPathsChanged(node.PlayerId));
    }

    void RemovePathFor(IEnergyNode node)
    {
        foreach (var (owner, path) in paths)
            if (path.Points.Contains(node)) paths.Remove(owner);
        eventDispatcher.Trigger(new OnEnergyPathsChanged(node.PlayerId));
    }

    /// <summary>Nodes of the beginning may have come before those that feed them.</summary>
    void OnGameStarted()
    {
        foreach (var node in Parents.First(consumers, node => node.EntityId, node => node.ParentId)) CreatePathFor(node);
        IsInitService = true;
    }

    /// <summary>Shows energy on its way to a tower that is being built.</summary>
    void OnEntityCreated(OnEntityCreated created)
    {
        if (!gameService.IsValidGame || created.Entity.GetModuleComponent<IEnergyConsumer>() is not { HasEnergy: false } consumer) return;
        var path = GetRandomPathFromProvider(consumer, out var provider);
        if (provider == null || path.Points.Length < 2) return;
        var factory = provider.PlayerId == gameService.PlayerId ? packageFactory : enemyPackageFactory;
        factory.Create(new(provider, consumer, path, serverSettingsService.SpeedOfEnergy));
    }
}
