using Halden.Combat.Modules;

namespace Server.Combat.Modes;

/// <summary>The rules in which kinds of battle differ. All else, from energy to the last shot, is the same in each.</summary>
abstract class BattleMode
{
    /// <summary>The battle begins with the towers of its map.</summary>
    public virtual bool UsesTowersOfMap => true;

    /// <summary>Only what is in the hand can be played, and only for mana.</summary>
    public virtual bool LimitsCards => true;

    /// <summary>The towers of the map stand.</summary>
    public virtual void Begin() { }

    /// <summary>The mode's own part of a step, after what was scheduled for it.</summary>
    public virtual void Step() { }

    /// <summary>A tower has been placed, or a neutral one has changed hands.</summary>
    public virtual void OnTowerGained(BattleTower tower) { }

    public virtual void OnTowerDestroyed(BattleTower tower) { }

    /// <summary>None while the fight goes on.</summary>
    public abstract BattleResult? Judge();

    /// <summary>What leads a pawn on the ground while it has no target.</summary>
    public abstract PawnPaths PathsOf(BattlePawn pawn);

    /// <summary>Where a pawn in the air flies while it has no target; none lets it hover.</summary>
    public abstract BattleEntity? GoalOf(BattlePawn pawn);

    /// <param name="spawner">Waits until the pawn may come. None for a spell, whose pawn is lost if it may not.</param>
    public abstract bool MaySpawn(Side side, EntityStats pawn, BattleTower? spawner);

    /// <summary>Seconds between two gifts of a mana source.</summary>
    public abstract float CooldownOf(ManaModule source);

    /// <summary>What a side's nexus adds to its usual gift.</summary>
    public virtual int ExtraMana(Side side, int amount) => 0;
}
