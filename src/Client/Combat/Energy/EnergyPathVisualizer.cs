using System.Numerics;
using Engine;
using Halden.App;
using Halden.Art;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Energy;

/// <summary>Draws the network of both players: a line to each tower from the one that feeds it.</summary>
public sealed class EnergyPathVisualizer : IInitializable, ITickable, IDisposable
{
    [ZInject] readonly EnergyController energyController = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;

    readonly Dictionary<PlayerId, List<Line>> lines = [];
    readonly HashSet<PlayerId> changed = [];

    public void Initialize() => eventDispatcher.Subscribe<OnEnergyPathsChanged>(OnEnergyPathsChanged);
    public void Dispose() => eventDispatcher.Unsubscribe<OnEnergyPathsChanged>(OnEnergyPathsChanged);

    /// <summary>A player's lines are laid anew at most once a frame; between the end of a match and that of its scene they are nobody's.</summary>
    public void Tick()
    {
        if (!gameService.HasGame) return;
        foreach (var player in changed) Draw(player);
        changed.Clear();
    }

    void Draw(PlayerId player)
    {
        if (!lines.TryGetValue(player, out var known)) lines[player] = known = [];
        var side = Helper.GetColor(Helper.GetPlayerFaction(gameService, player), settings);
        int count = 0;
        foreach (var path in energyController.Paths.GetEnergyPaths(player))
        {
            if (path.Points is not [.., var feeder, var tower]) continue;
            var parent = Helper.FindSceneObject("paths", create: true);
            var reused = known.ElementAtOrDefault(count);
            var line = EnergyLine.Create(parent, Raise(feeder.Position), Raise(tower.Position), side, reused);
            if (count++ == known.Count) known.Add(line);
        }
        foreach (var line in known[count..]) line.Object.Active = false;
    }

    /// <summary>Nobody's towers have no lines.</summary>
    void OnEnergyPathsChanged(OnEnergyPathsChanged change)
    {
        if (Helper.GetPlayerFaction(gameService, change.PlayerId) != FactionEnum.Neutral) changed.Add(change.PlayerId);
    }

    static Vector3 Raise(Vector2 point) => new(point.X, Heights.EnergyLine, point.Y);
}
