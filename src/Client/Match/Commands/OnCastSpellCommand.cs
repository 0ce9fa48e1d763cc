/*
 * Carries a spell cast: the card, the player, the level and the index of a map cell, which
 * Position looks up at every read.
 */
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Lobby, "xclient.cast.spell")]
public sealed class OnCastSpellCommand : IData
{
    [DataName("source_id")] public CardId sourceId;
    [DataName("sender")] public PlayerId playerId;
    /// <summary>Index of the map cell.</summary>
    [DataName("position")] public int position;
    [DataName("payload")] public Payload? payload;
    [DataName("level")] public int level = 1;

    public MapCell Position => Map.GetPosition(position);
    /// <summary>
    /// Gives -1 for mana that was not told, whether the whole payload or just its field is missing.
    /// </summary>
    public int CurrentMana => payload?.currentMana ?? -1;

    public sealed class Payload : IData
    {
        [DataName("current_mana")] public int currentMana = -1;
    }
}
