using System.Numerics;
using Halden.Match.Commands;

namespace Server.Combat;

/// <summary>The energy that flows from the castles through the towers, and what becomes of those that lose it.</summary>
sealed class Energy(Battle battle)
{
    public void Feed(BattleTower tower, BattleTower feeder)
    {
        tower.Feeder = feeder;
        feeder.Fed.Add(tower);
    }

    /// <summary>When the energy has come all the way from the castle; never before the feeder has it.</summary>
    public double ReadyTime(BattleTower tower)
    {
        var way = 0f;
        for (var node = tower; node.Feeder != null; node = node.Feeder) way += Vector2.Distance(node.Position, node.Feeder.Position);
        var seconds = way * battle.Field.Grid.Ratio * 60 / battle.Content.Settings.speedOfEnergy;
        return tower.ActiveFrom = Math.Max(battle.Now + Math.Max(BattleRules.MinBuild, seconds), tower.Feeder!.ActiveFrom);
    }

    public void Activate(BattleTower tower)
    {
        if (!tower.IsAlive) return;
        battle.Works.Activate(tower, battle.Now);
        battle.Tell(view => view.Enqueue(News.Activated, new OnTowerActivateCommand { entityId = tower.EntityId }));
    }

    /// <summary>Each tower that a dead one fed looks for another feeder, or is cut off with all behind it.</summary>
    public void Release(BattleTower dead)
    {
        dead.Feeder?.Fed.Remove(dead);
        var orphans = dead.Fed.Where(tower => !tower.IsCutOff).OrderBy(tower => battle.Field.Grid.GetIndex(tower.Anchor)).ToList();
        dead.Fed.Clear();
        while (orphans.Find(tower => FindFeeder(tower, orphans) != null) is { } saved)
        {
            Rescue(saved, FindFeeder(saved, orphans)!);
            orphans.Remove(saved);
        }
        foreach (var lost in orphans) CutOff(lost, battle.Now + BattleRules.RunDown);
    }

    /// <summary>The nearest tower that has energy itself.</summary>
    BattleTower? FindFeeder(BattleTower tower, List<BattleTower> orphans)
    {
        var dark = orphans.SelectMany(orphan => orphan.Branch()).ToHashSet();
        return tower.Owner!.Towers
            .Where(other => other.IsValidNode && !dark.Contains(other) && Vector2.Distance(other.Position, tower.Position) - other.Kind.Size / 2f <= BattleRules.Relink)
            .MinBy(other => Vector2.DistanceSquared(other.Position, tower.Position));
    }

    /// <summary>Clients forget every way through a dead tower, so they hear of the whole branch again, feeders first.</summary>
    void Rescue(BattleTower tower, BattleTower feeder)
    {
        Feed(tower, feeder);
        foreach (var node in tower.Branch())
            battle.Tell(view => view.Enqueue(News.Captured, new OnEntityCaptureCommand { ownerId = node.PlayerId, entityId = node.EntityId, parentId = node.ParentId }));
    }

    void CutOff(BattleTower tower, double end)
    {
        tower.IsCutOff = true;
        battle.Field.Close(tower);
        battle.Agenda.Add(end, () => battle.Life.Kill(tower, null, noEnergy: true));
        foreach (var next in tower.Fed) CutOff(next, end + BattleRules.RunDownLink);
    }
}
