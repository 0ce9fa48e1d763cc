using Halden.Combat.Maps;

namespace Server.Combat.Bot;

/// <summary>
/// The server's own player. It sees what a human sees, gives each card in hand its best place and a value, and plays the
/// highest; for one that is too dear it saves up.
/// </summary>
sealed class Opponent(Battle battle, Side side, Strength strength)
{
    const int UsualMana = 3;

    readonly PawnPaths paths = new(battle.Field, side, () => side.Other.Nexus.Cells);
    double nextThought = Math.Min(1, strength.Pause);

    public void Think()
    {
        if (battle.PlayTime < nextThought || side.Mana < 1) return;
        nextThought = battle.PlayTime + strength.Pause * Between(0.8, 1.2);
        var situation = new Situation(battle, side, strength.Weights, paths);
        Move best = default;
        foreach (string card in side.Hand.Cards)
        {
            var stats = battle.Content.Stats(card, side.Contender.CardLevel(card));
            var move = stats.IsTower ? TowerValue.Best(situation, stats, strength.Tries) : SpellValue.Best(situation, stats);
            double price = strength.Weights.Price * (stats.Mana - UsualMana);
            double value = (move.Value - price) * Between(1 - strength.Error, 1 + strength.Error);
            if (move.Stats != null && value > best.Value) best = move with { Value = value };
        }
        if (best.Stats == null || best.Stats.Mana > side.Mana) return;
        if (best.Value < strength.Weights.Patience && side.Mana < battle.MaxMana - 1) return;
        Play(best.Stats, best.Cell);
    }

    void Play(EntityStats stats, MapCell cell)
    {
        if (stats.IsTower) battle.CardPlay.Build(side, stats.Id, cell, default);
        else battle.CardPlay.Cast(side, stats.Id, cell);
    }

    double Between(double low, double high) => low + (high - low) * battle.Random.NextDouble();
}

readonly record struct Move(EntityStats? Stats, MapCell Cell, double Value);
