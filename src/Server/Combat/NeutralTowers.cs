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
            bool isTie = false;
            var holder = tower.Parent;
            if (holder is not { IsAlive: true }) tower.Parent = FindHolder(tower, out isTie);
            if (tower.Parent?.Owner != tower.Owner) ChangeOwner(tower);
            if (isTie || tower.Parent != holder && tower.Children.Count > 0) battle.Energy.Announce(tower);
        }
    }

    /// <param name="isTie">Several are nearest: each client, seeing the map from its own end, would take another.</param>
    BattleTower? FindHolder(BattleTower tower, out bool isTie)
    {
        var cells = Halden.Common.Helper.GetArea(tower.Middle, tower.Stats.Derelict?.Radius ?? 1, 0);
        var nearest = cells.Select(battle.Field.TowerAt).OfType<BattleTower>().Distinct()
            .Where(other => other is { Owner: not null, CanBeHit: true } && !towers.Contains(other) && !other.IsBehind(tower))
            .GroupBy(other => Vector2.DistanceSquared(other.Position, tower.Position))
            .MinBy(group => group.Key);
        isTie = nearest?.Count() > 1;
        return nearest?.MinBy(other => other.EntityId.Value);
    }

    /// <summary>Clients change the owner by themselves when the card has a DerelictModule.</summary>
    void ChangeOwner(BattleTower tower)
    {
        battle.Energy.Release(tower);
        battle.Field.Close(tower);
        tower.ChangeOwner(tower.Parent?.Owner);
        if (tower.Owner != null) battle.Field.Open(tower);
        battle.Production.RestartMana(tower, battle.Now);
        battle.Mode.OnTowerGained(tower);
        if (tower.Stats.Derelict != null) return;
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Captured, new OnEntityCaptureCommand
        {
            ownerId = tower.PlayerId,
            entityId = tower.EntityId,
            parentId = (tower.Parent ?? tower).EntityId
        }));
    }
}
