using System.Text;
using Halden.Combat.Maps;
using Server.Combat;

namespace Tests;

/// <summary>
/// The field as text, the upper player above: a letter for each tower (small for the lower player's, capital for the
/// other's, "?" while it is being built), ' and " for pawns on foot and in the air, "=" for path, "~" for what nobody can walk on.
/// </summary>
static class FieldPicture
{
    public static string Draw(Battle battle)
    {
        var grid = battle.Field.Grid;
        var text = new StringBuilder();
        for (int y = grid.Height - 1; y >= 0; y--)
        {
            for (int x = 0; x < grid.Width; x++)
            {
                MapCell cell = new(x, y);
                text.Append(Ground(battle, cell)).Append(Pawns(battle, battle.Sides[0], cell)).Append(Pawns(battle, battle.Sides[1], cell));
            }
            text.AppendLine();
        }
        foreach (var side in battle.Sides)
            text.AppendLine($"{side.Faction}: mana {side.Mana}, nexus {side.Nexus.Health:0}, hand {string.Join(' ', side.Hand.Cards)}");
        return text.AppendLine($"{battle.PlayTime:0.0} s").ToString();
    }

    static char Ground(Battle battle, MapCell cell) => battle.Field.TowerAt(cell) switch
    {
        { IsActive: false } => '?',
        { Owner.Faction: 1 } tower => tower.Stats.Id[0],
        { Owner.Faction: 2 } tower => char.ToUpperInvariant(tower.Stats.Id[0]),
        { } => '*',
        null => battle.Field.IsPath(cell) ? '=' : battle.Field.IsFree(cell) ? '.' : '~'
    };

    static char Pawns(Battle battle, Side side, MapCell cell)
    {
        var pawns = side.Pawns.Where(pawn => pawn.Cell == cell).ToArray();
        return pawns.Length == 0 ? ' ' : pawns[0].Stats.Flies ? '"' : side.Faction == 1 ? (char)('0' + Math.Min(9, pawns.Length)) : (char)('`' + pawns.Length);
    }
}
