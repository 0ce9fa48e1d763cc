/*
 * Asks the lobby back end to cast a spell from a given card at one map cell. The constructor with
 * arguments turns the cell into the index that is sent.
 */
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Lobby, "xserver.cast_spell")]
public sealed class CastSpellCommand : IData
{
    /// <summary>Index of the map cell.</summary>
    [DataName("position")] public int position;
    [DataName("source_id")] public CardId sourceId;

    public CastSpellCommand() { }

    public CastSpellCommand(MapCell cell, CardId sourceId)
    {
        position = Map.GetIndex(cell);
        this.sourceId = sourceId;
    }
}
