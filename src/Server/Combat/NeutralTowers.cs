using System.Numerics;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>Towers that belong to whoever stands beside them.</summary>
sealed class NeutralTowers(Battle battle)
{
    readonly List<BattleTower> towers = [];

    public IEnumerable<BattleTower> All => towers;

    public void Add(BattleTower tower) => towers.Add(tower);

    public IEnumerable<BattleTower> HeldBy(Side side) => towers.Where(tower => tower.Owner == side);

    public void Step()
    {
        foreach (var tower in towers)
        {
            var holder = tower.Parent;
            if (holder is not { IsAlive: true }) tower.Parent = FindHolder(tower);
            if (tower.Parent?.Owner != tower.Owner) ChangeOwner(tower);
            if (tower.Parent is { IsCutOff: false }) battle.Field.Open(tower);
            else battle.Field.Close(tower);
            // By itself a client may choose another: it sees the map from its own end, and after a cut all news at once.
            if (tower.Parent != null && tower.Parent != holder) battle.Energy.Announce(tower);
        }
    }

    /// <summary>The nearest tower of a player.</summary>
    BattleTower? FindHolder(BattleTower tower)
    {
        var cells = Halden.Common.Helper.GetArea(tower.Middle, tower.Stats.Derelict?.Radius ?? 1, 0);
        return cells.Select(battle.Field.TowerAt).OfType<BattleTower>().Distinct()
            .Where(other => other is { Owner: not null, CanBeHit: true } && !towers.Contains(other) && !other.IsBehind(tower))
            .OrderBy(other => Vector2.DistanceSquared(other.Position, tower.Position)).ThenBy(other => other.EntityId.Value)
            .FirstOrDefault();
    }

    void ChangeOwner(BattleTower tower)
    {
        battle.Energy.Release(tower);
        battle.Field.Close(tower);
        tower.ChangeOwner(tower.Parent?.Owner);
        battle.Production.RestartMana(tower, battle.Now);
        battle.Mode.OnTowerGained(tower);
        // Clients see by themselves that nobody holds it any more, but only if its card has a DerelictModule.
        if (tower.Parent != null || tower.Stats.Derelict != null) return;
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Captured, new OnEntityCaptureCommand
        {
            ownerId = tower.PlayerId,
            entityId = tower.EntityId,
            parentId = tower.EntityId
        }));
    }
}
