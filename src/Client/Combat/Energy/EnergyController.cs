using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Settings;
using Halden.Match;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Energy;

/// <summary>The energy network of both players as the client sees it.</summary>
public sealed class EnergyController : IInitializable, IDisposable
{
    [ZInject] readonly EnergyPackagePool energyPackagePool = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly ServerSettingsService serverSettingsService = null!;

    public EnergyController() => Paths = new(player => eventDispatcher.Trigger(new OnEnergyPathsChanged(player)));

    public EnergyPaths Paths { get; }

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

    /// <summary>What may feed a tower there at the least cost.</summary>
    public IEnumerable<(IEnergyNode Node, float Cost)> FindConnectNodes(Vector2 position, PlayerId playerId) =>
        Connections.FindConnectNodes(Map.Grid, Map.WorldToCell(position), playerId, cell =>
            mapController.GetEntity(cell) is { IsValid: true } tower ? (tower.GetModuleComponent<IEnergyNode>(), tower.Size) : (null, 0));

    void OnGameStarted()
    {
        Paths.Rebuild();
        IsInitService = true;
    }

    /// <summary>A tower that is being built sees its energy come.</summary>
    void OnEntityCreated(OnEntityCreated created)
    {
        if (!gameService.IsValidGame || created.Entity.GetModuleComponent<IEnergyConsumer>() is not { HasEnergy: false } consumer) return;
        var path = Paths.GetPathFromProvider(consumer);
        if (path.Points.Length > 1) energyPackagePool.Spawn(new(path, serverSettingsService.SpeedOfEnergy));
    }
}
