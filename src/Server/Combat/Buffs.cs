using System.Numerics;
using Halden.Combat.Buffs;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Match.Commands;
using Buffer = Halden.Combat.Buffs.Buffer;

namespace Server.Combat;

/// <summary>
/// Gives buffs and ends them. Clients apply all but freezes by themselves, so the rules are theirs: factors are set, not
/// multiplied, and the first buff that ends sets 1 again.
/// </summary>
sealed class Buffs(Battle battle)
{
    readonly Dictionary<(Side, MapCell, int, int), double> blocks = [];

    public void Give(Buffer buffer, PartRun deed)
    {
        if (buffer.IsMapBuff)
            foreach (var block in buffer.BuffIds.Select(battle.Content.Buff).OfType<BlockBuildingBuff>()) Block(block, buffer, deed);
        else
            foreach (var aim in deed.Aims.ToArray())
                foreach (var piece in Choose(buffer, deed, aim))
                    foreach (var id in buffer.BuffIds)
                        Give(battle.Content.Buff(id), piece, deed);
    }

    public void Expire(BattleEntity piece)
    {
        for (var i = piece.Buffs.Count - 1; i >= 0; i--)
        {
            if (!battle.IsDue(piece.Buffs[i].End)) continue;
            if (piece.Buffs[i].Buff is DamageMultiplierBuff) piece.DamageFactor = 1;
            else if (piece is BattlePawn unit) unit.SpeedFactor = 1;
            piece.Buffs.RemoveAt(i);
        }
    }

    /// <summary>Sides are seen from whoever the buffer is put on: the one hit, or the caster of a spell.</summary>
    List<BattleEntity> Choose(Buffer buffer, PartRun deed, Aim aim)
    {
        var side = aim.Piece?.Owner ?? deed.Side;
        var center = battle.Field.Grid.PhysicsWorldToCell(aim.Piece?.Position ?? aim.To);
        IEnumerable<BattleEntity> around = buffer.AvailablePlayers switch
        {
            AllyEnum.Player => side.Pieces,
            AllyEnum.Enemy => side.Other.Pieces,
            _ => side.Pieces.Concat(side.Other.Pieces)
        };
        var found = (buffer.Type switch
        {
            BufferTypeEnum.Target => around.Where(piece => piece == aim.Piece),
            BufferTypeEnum.RectArea => MathUtils.OverlapRect(around, center, new(buffer.Width, buffer.Height)),
            _ => around.Where(piece => piece.IsWithin(center, buffer.Radius))
        }).Where(piece => piece.CanBeHit && IsKind(buffer, piece, aim.Piece)).ToList();
        if (buffer.TargetsCount < 1) return found;
        var origin = deed.Source?.Position ?? aim.To;
        return [.. found.Where(piece => piece.Health < piece.Kind.MaxHealth).OrderBy(piece => Vector2.DistanceSquared(piece.Position, origin)).Take(buffer.TargetsCount)];
    }

    static bool IsKind(Buffer buffer, BattleEntity piece, BattleEntity? owner)
    {
        var kind = piece is BattlePawn ? TargetTypeEnum.Pawn : piece.Kind.IsNexus ? TargetTypeEnum.Nexus : TargetTypeEnum.Tower;
        if (piece == owner) kind |= TargetTypeEnum.Self;
        return (buffer.TargetType & kind) != 0 && (piece.Kind.MoveType == MoveTypeEnum.None || (buffer.TargetMoveType & piece.Kind.MoveType) != 0);
    }

    void Give(BuffDef buff, BattleEntity piece, PartRun deed)
    {
        switch (buff)
        {
            case HealingBuff healing when piece.Health < piece.Kind.MaxHealth:
                battle.Life.Heal(piece, healing.Amount, deed.Source);
                break;
            case SpeedBuff speed when piece is BattlePawn unit:
                if (Keep(piece, buff, speed.Duration, deed)) unit.SpeedFactor = speed.Value;
                break;
            case DamageMultiplierBuff factor when piece.Kind.Attack != null:
                if (Keep(piece, buff, factor.Duration, deed)) piece.DamageFactor = factor.Multiplier;
                break;
            case FreezeBuff freeze when piece.Kind.Attack != null || piece.Kind.Spawner != null:
                Freeze(piece, freeze, deed);
                break;
        }
    }

    /// <summary>Given again, a buff lasts until the later end.</summary>
    bool Keep(BattleEntity piece, BuffDef buff, LevelData duration, PartRun deed)
    {
        var end = battle.Now + duration.GetValue(deed.Level);
        var known = piece.Buffs.FindIndex(other => other.Buff == buff);
        if (known >= 0 && piece.Buffs[known].End >= end) return false;
        if (known >= 0) piece.Buffs.RemoveAt(known);
        piece.Buffs.Add(new(buff, end));
        return true;
    }

    void Freeze(BattleEntity piece, FreezeBuff freeze, PartRun deed)
    {
        var end = battle.Now + freeze.Duration.GetValue(deed.Level);
        if (end <= piece.FrozenUntil) return;
        piece.FrozenUntil = end;
        battle.Tell(view => view.Enqueue(News.Freeze, new OnEntityFreezeCommand
        {
            playerId = deed.Side.Player,
            buffId = freeze.Id,
            buffLevel = deed.Level,
            sourceId = deed.Source?.EntityId ?? default,
            targetId = piece.EntityId
        }));
    }

    /// <summary>Nobody of that side builds around the place for a while.</summary>
    void Block(BlockBuildingBuff block, Buffer buffer, PartRun deed)
    {
        var cell = battle.Field.Grid.WorldToCell(deed.Aims[0].To);
        var end = battle.Now + block.Duration.GetValue(deed.Level);
        foreach (var side in battle.Sides)
        {
            if (buffer.AvailablePlayers == AllyEnum.Player && side != deed.Side || buffer.AvailablePlayers == AllyEnum.Enemy && side == deed.Side) continue;
            var key = (side, cell, block.Width, block.Height);
            var runs = blocks.TryGetValue(key, out var known);
            if (runs && known >= end) continue;
            blocks[key] = end;
            MapCell[] cells = [.. from y in Enumerable.Range(cell.Y - block.Height, 2 * block.Height + 1) from x in Enumerable.Range(cell.X - block.Width, 2 * block.Width + 1) select new MapCell(x, y)];
            if (!runs) battle.Field.Areas.UpdateBlockArea(cells, true, [side.Player]);
            battle.Agenda.Add(end, () =>
            {
                if (!battle.IsDue(blocks[key])) return;
                blocks.Remove(key);
                battle.Field.Areas.UpdateBlockArea(cells, false, [side.Player]);
            });
        }
    }
}
