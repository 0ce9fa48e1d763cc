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
            if (tower.Feeder is not { IsAlive: true }) tower.Feeder = FindHolder(tower);
            if (tower.Feeder?.Owner != tower.Owner) ChangeHands(tower);
        }
    }

    BattleTower? FindHolder(BattleTower tower)
    {
        var around = Halden.Common.Helper.GetArea(tower.Middle, tower.Kind.Derelict?.Radius ?? 1, 0).Select(battle.Field.TowerAt).OfType<BattleTower>();
        return around.Where(other => other is { Owner: not null, CanBeHit: true } && !towers.Contains(other)).MinBy(other => DerelictModule.Rank(tower.Position, other.Position, other.EntityId));
    }

    /// <summary>Clients follow by themselves when the card has the module for it.</summary>
    void ChangeHands(BattleTower tower)
    {
        battle.Energy.Release(tower);
        tower.ChangeOwner(tower.Feeder?.Owner);
        tower.NextMana = battle.Now + (tower.Kind.Source?.CooldownPvp ?? 0);
        if (tower.Kind.Derelict == null)
            battle.Tell(view => view.Enqueue(News.Captured, new OnEntityCaptureCommand { ownerId = tower.PlayerId, entityId = tower.EntityId, parentId = (tower.Feeder ?? tower).EntityId }));
    }
}
