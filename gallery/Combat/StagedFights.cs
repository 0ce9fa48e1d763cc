using Halden.Combat.Maps;
using Server.Combat;

namespace Gallery.Combat;

/// <summary>The moments that are hardest to read, on the brook. They are at their height 81 seconds after the start.</summary>
static class StagedFights
{
    const int level = 3;
    const double buildAt = 70, meetAt = 78.5;

    /// <summary>Eight units against seven at the left bridge, beside towers that stand close together. The player leads.</summary>
    public static void Crowd(Battle battle)
    {
        var (player, enemy) = (battle.Sides[0], battle.Sides[1]);
        battle.Schedule.Add(buildAt, () =>
        {
            Build(battle, player, ("relay", 4, 4), ("drum", 3, 5), ("mana_mine", 4, 5), ("brick_wall", 5, 5), ("workbench", 5, 4), ("archer", 6, 5));
            Build(battle, enemy, ("relay", 6, 12), ("mana_mine", 6, 11), ("brick_wall", 5, 11), ("drum", 4, 11), ("mage", 7, 11));
            battle.HealthRules.TakeDamage(enemy.Nexus, enemy.Nexus.Health * .25f, null);
        });
        battle.Schedule.Add(meetAt - 3, () =>
        {
            Build(battle, player, ("barracks", 7, 4), ("turtle_pond", 7, 5));
            Build(battle, enemy, ("duck_ramp", 4, 12));
        });
        battle.Schedule.Add(meetAt, () =>
        {
            Send(battle, player, new(1, 6), "guard guard guard guard guard turtle slinger slinger");
            Send(battle, enemy, new(1, 10), "guard guard guard guard turtle turtle slinger");
        });
    }

    /// <summary>Seven units come at the player's nexus from the far side, where it stands between them and the camera.</summary>
    public static void AttackOnOwnNexus(Battle battle)
    {
        var (player, enemy) = (battle.Sides[0], battle.Sides[1]);
        battle.Schedule.Add(buildAt, () => battle.HealthRules.TakeDamage(player.Nexus, player.Nexus.Health * .36f, null));
        battle.Schedule.Add(meetAt + 1, () => Send(battle, enemy, new(5, 3), "guard guard guard guard guard turtle turtle"));
    }

    static void Build(Battle battle, Side side, params (string Card, int X, int Y)[] towers)
    {
        foreach (var (card, x, y) in towers)
            battle.CardPlay.Place(side, battle.Content.Stats(card, level), new(x, y), battle.CardPlay.FindParent(side, new(x, y), default)!);
    }

    static void Send(Battle battle, Side side, MapCell cell, string pawns)
    {
        foreach (string pawn in pawns.Split(' ')) battle.Production.SpawnPawn(side, battle.Content.Stats(pawn, level), cell, side.Nexus);
    }
}
