using Halden.Combat.Maps;

namespace Server.Combat.Bot;

/// <summary>
/// The server's own player. It sees what a human sees, gives each card in hand its best place and a value, and plays the
/// highest; for one that is too dear it saves up.
/// </summary>
sealed class Opponent(Battle battle, Side side, Strength strength)
{
    double nextThought = Math.Max(strength.Waits, strength.Pause);

    public void Think()
    {
        if (battle.PlayTime < nextThought || side.Mana < 1) return;
        nextThought = battle.PlayTime + strength.Pause * Between(0.8, 1.2);
        var situation = new Situation(battle, side, strength.Weights);
        Move best = default;
        foreach (var card in side.Hand.Cards)
        {
            var kind = battle.Content.Kind(card, side.Contender.CardLevel(card));
            var move = kind.IsTower ? TowerValue.Best(situation, kind, strength.Tries) : SpellValue.Best(situation, kind);
            var value = move.Value * Between(1 - strength.Error, 1 + strength.Error);
            if (value > best.Value) best = move with { Value = value };
        }
        if (best.Kind == null || best.Kind.Mana > side.Mana) return;
        if (best.Value < strength.Weights.Patience && side.Mana < battle.MaxMana - 1) return;
        Play(best.Kind, best.Cell);
    }

    void Play(EntityStats kind, MapCell cell)
    {
        if (kind.IsTower) battle.Orders.Build(side, kind.Id, cell, default);
        else battle.Orders.Cast(side, kind.Id, cell);
    }

    double Between(double low, double high) => low + (high - low) * battle.Random.NextDouble();
}

readonly record struct Move(EntityStats? Kind, MapCell Cell, double Value);
