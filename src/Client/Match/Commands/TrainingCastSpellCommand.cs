using Halden.Combat.Maps;
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>A spell for the opponent of a training.</summary>
[CommandData(BackEnum.Lobby, "xserver.training_cast_enemy_spell")]
public sealed class TrainingCastSpellCommand : IData
{
    /// <summary>Index of the map cell.</summary>
    [DataName("position")] public int position;
    [DataName("source_id")] public CardId sourceId;

    public TrainingCastSpellCommand() { }

    public TrainingCastSpellCommand(MapCell cell, CardId sourceId)
    {
        position = Map.GetIndex(cell);
        this.sourceId = sourceId;
    }
}
