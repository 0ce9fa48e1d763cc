/*
 * Keeps a set of line objects for each player and lays them along that player's energy paths. The
 * event only marks a player as changed; Tick does the drawing, so several changes in one frame
 * cost one redraw. Draw reuses the lines it has, makes more when they run out and hides the rest.
 */
using System.Numerics;
using Engine;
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
    [ZInject] readonly PathLineFactory pathLineFactory = null!;
    [ZInject] readonly EnemyPathLineFactory enemyPathLineFactory = null!;

    /// <summary>
    /// Holds hidden lines too; the lists only grow, and a line's index has no tie to a certain
    /// tower.
    /// </summary>
    readonly Dictionary<PlayerId, List<SceneObject>> lines = [];
    readonly HashSet<PlayerId> changed = [];

    public void Initialize() => eventDispatcher.Subscribe<OnEnergyPathsChanged>(OnEnergyPathsChanged);
    public void Dispose() => eventDispatcher.Unsubscribe<OnEnergyPathsChanged>(OnEnergyPathsChanged);

    /// <summary>Lays changed lines anew, at most once a frame. When the match is over they belong to no player any more.</summary>
    public void Tick()
    {
        // The marks are kept meanwhile and drawn once there is a game.
        if (!gameService.HasGame) return;
        foreach (var player in changed) Draw(player);
        changed.Clear();
    }

    void Draw(PlayerId player)
    {
        if (!lines.TryGetValue(player, out var known))
        {
            known = [];
            lines[player] = known;
        }
        LineFactory factory = player == gameService.PlayerId ? pathLineFactory : enemyPathLineFactory;
        int count = 0;
        foreach (var path in energyController.GetEnergyPaths(player))
        {
            // Only the last leg is drawn, since the legs before it belong to the paths of the
            // towers nearer the root. A path with a single node has none.
            if (path.Points is not [.., var feeder, var tower]) continue;
            var reused = known.ElementAtOrDefault(count);
            var line = EnergyLine.Create(null, Raise(feeder.Position), Raise(tower.Position), null, reused, factory);
            // Adds only a line just made: with 2 known lines, counts 0 and 1 reuse them, and count
            // 2 equals the list's size.
            if (count++ == known.Count) known.Add(line);
        }
        // Hides what is left over: with 5 known lines and 3 drawn, those at 3 and 4.
        foreach (var line in known[count..]) line.Active = false;
    }

    /// <summary>Nobody's towers have no lines.</summary>
    void OnEnergyPathsChanged(OnEnergyPathsChanged change)
    {
        if (Helper.GetPlayerFaction(gameService, change.PlayerId) != FactionEnum.Neutral) changed.Add(change.PlayerId);
    }

    static Vector3 Raise(Vector2 point) => new(point.X, Heights.EnergyLine, point.Y);
}
