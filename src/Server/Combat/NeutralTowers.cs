using Halden.Combat.Modules;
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
            if (tower.Parent is not { IsAlive: true }) tower.Parent = FindHolder(tower);
            if (tower.Parent?.Owner != tower.Owner) ChangeOwner(tower);
        }
    }

    BattleTower? FindHolder(BattleTower tower)
    {
        var cells = Halden.Common.Helper.GetArea(tower.Middle, tower.Stats.Derelict?.Radius ?? 1, 0);
        return cells.Select(battle.Field.TowerAt).OfType<BattleTower>()
            .Where(other => other is { Owner: not null, CanBeHit: true } && !towers.Contains(other))
            .MinBy(other => DerelictModule.Rank(tower.Position, other.Position, other.EntityId));
    }

    /// <summary>Clients change the owner by themselves when the card has a DerelictModule.</summary>
    void ChangeOwner(BattleTower tower)
    {
        battle.Energy.Release(tower);
        tower.ChangeOwner(tower.Parent?.Owner);
        tower.NextMana = battle.Now + (tower.Stats.ManaSource?.CooldownPvp ?? 0);
        if (tower.Stats.Derelict != null) return;
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Captured, new OnEntityCaptureCommand
        {
            ownerId = tower.PlayerId,
            entityId = tower.EntityId,
            parentId = (tower.Parent ?? tower).EntityId
        }));
    }
}
