/*
 * Holds the saved state of a resumed match: the bonus card, the towers and pawns by entity id, and
 * the revealed cells.
 */
using Halden.Combat.Maps;
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

public sealed class SavedMatchData : IData
{
    [DataName("bonus_card")] public CardId bonusCardSourceId;
    [DataName("towers")] public Dictionary<EntityId, EntityInfo> towers = [];
    [DataName("pawns")] public Dictionary<EntityId, EntityInfo> pawns = [];
    /// <summary>Indices of the map cells that the player has revealed.</summary>
    [DataName("unfogged_tiles")] public int[] unFoggedTiles = [];

    /// <summary>
    /// Lazy: the cells are looked up anew at each enumeration, so keep a copy for repeated use.
    /// </summary>
    public IEnumerable<MapCell> UnFoggedCells => unFoggedTiles.Select(Map.GetPosition);
}
