using Halden.Combat.Modules;

namespace Server.Combat.Modes;

/// <summary>Nexus against nexus, until one falls or the time is up.</summary>
class Duel(Battle battle) : BattleMode
{
    readonly Dictionary<Side, PawnPaths> paths =
        battle.Sides.ToDictionary(side => side, side => new PawnPaths(battle.Field, side, () => side.Other.Nexus.Cells));

    public override BattleResult? Judge()
    {
        var standing = Array.FindAll(battle.Sides, side => side.Nexus.IsAlive);
        if (standing.Length < 2) return new(standing.SingleOrDefault(), BattleEnd.Nexus);
        return battle.TimeLeft > 0 ? null : BattleResult.AtTime(battle);
    }

    public override PawnPaths PathsOf(BattlePawn pawn) => paths[pawn.Owner!];
    public override BattleEntity GoalOf(BattlePawn pawn) => pawn.Owner!.Other.Nexus;
    public override bool MaySpawn(Side side, EntityStats pawn, BattleTower? spawner) => side.Pawns.Count < BattleRules.PawnCap;
    public override float CooldownOf(ManaModule source) => source.CooldownPvp;

    /// <summary>Double at the end of the match, and one more for each flag that the side is behind.</summary>
    public override int ExtraMana(Side side, int amount) =>
        (battle.TimeLeft <= BattleRules.DoubleMana ? amount : 0) + Math.Max(0, side.Nexus.Flags - side.Other.Nexus.Flags);
}
