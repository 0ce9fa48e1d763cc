using System.Numerics;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>The energy that flows from the nexuses through the towers, and what becomes of those that lose it.</summary>
sealed class Energy(Battle battle)
{
    public void Connect(BattleTower tower, BattleTower parent)
    {
        tower.Parent = parent;
        parent.Children.Add(tower);
    }

    /// <summary>Sets when a new tower becomes active: when energy from the nexus reaches it, never before its parent.</summary>
    public double PlanActivation(BattleTower tower)
    {
        float way = 0f;
        for (var node = tower; node.Parent is { IsAlive: true } feeder; node = feeder) way += Vector2.Distance(node.Position, feeder.Position);
        float seconds = way * battle.Field.Grid.Ratio * 60 / battle.Content.Settings.speedOfEnergy;
        tower.ActiveFrom = Math.Max(battle.Now + Math.Max(BattleRules.MinBuild, seconds), tower.Parent!.ActiveFrom);
        return tower.ActiveFrom;
    }

    public void Activate(BattleTower tower)
    {
        if (!tower.IsAlive) return;
        battle.Production.Activate(tower, battle.Now);
        battle.Broadcast(feed => feed.Enqueue(MessageOrder.Activated, new OnTowerActivateCommand { entityId = tower.EntityId }));
    }

    /// <summary>Each tower that a dead one fed looks for another parent, or is cut off with all behind it.</summary>
    /// <remarks>The towers of a root get no other: a camp falls with its fort, however near the next one is.</remarks>
    public void Release(BattleTower dead)
    {
        dead.Parent?.Children.Remove(dead);
        var orphans = dead.Children.Where(tower => !tower.IsCutOff).OrderBy(tower => battle.Field.Grid.GetIndex(tower.Anchor)).ToList();
        dead.Children.Clear();
        while (!dead.IsRoot && orphans.Find(tower => FindParent(tower, orphans) != null) is { } saved)
        {
            Rescue(saved, FindParent(saved, orphans)!);
            orphans.Remove(saved);
        }
        foreach (var lost in orphans) CutOff(lost, battle.Now + BattleRules.RunDown);
    }

    /// <summary>The nearest tower that has energy itself.</summary>
    BattleTower? FindParent(BattleTower tower, List<BattleTower> orphans) =>
        tower.Owner!.Towers
            .Where(other => other.IsValidNode && !orphans.Exists(orphan => other == orphan || other.IsBehind(orphan)))
            .Where(other => Vector2.Distance(other.Position, tower.Position) - other.Stats.Size / 2f <= BattleRules.Relink)
            .MinBy(other => Vector2.DistanceSquared(other.Position, tower.Position));

    void Rescue(BattleTower tower, BattleTower parent)
    {
        Connect(tower, parent);
        Announce(tower);
    }

    /// <summary>Clients forget every path through a tower that has another parent, so they hear of its whole branch, parents first.</summary>
    public void Announce(BattleTower tower) => battle.Broadcast(feed => Announce(tower, feed));

    public void Announce(BattleTower tower, PlayerFeed feed)
    {
        feed.Enqueue(MessageOrder.Captured, new OnEntityCaptureCommand
        {
            ownerId = tower.PlayerId,
            entityId = tower.EntityId,
            parentId = tower.ParentId
        });
        foreach (var next in tower.Children.Concat(HeldNodes(tower))) Announce(next, feed);
    }

    /// <summary>The neutral towers that pass its energy on.</summary>
    IEnumerable<BattleTower> HeldNodes(BattleTower holder) =>
        battle.NeutralTowers.Where(held => held.Parent == holder && held.Stats.Energy != null);

    void CutOff(BattleTower tower, double end)
    {
        tower.IsCutOff = true;
        battle.Field.Close(tower);
        battle.Schedule.Add(end, () => battle.HealthRules.Kill(tower, null, noEnergy: true));
        foreach (var next in tower.Children) CutOff(next, end + BattleRules.RunDownLink);
        foreach (var held in HeldNodes(tower)) Release(held);
    }
}
