/*
 * Reports a freeze as a buff, given by its id and level, with the source entity and the target
 * entity.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.entity.freeze")]
public sealed class OnEntityFreezeCommand : IData
{
    [DataName("sender")] public PlayerId playerId;
    [DataName("buff")] public string buffId = "";
    [DataName("level")] public int buffLevel;
    [DataName("source_uid")] public EntityId sourceId;
    [DataName("target_uid")] public EntityId targetId;
}
