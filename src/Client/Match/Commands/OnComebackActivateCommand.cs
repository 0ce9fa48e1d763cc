/*
 * Reports a comeback activation by three ids: the player's, the target entity's and the source
 * entity's.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.comeback.activate")]
public sealed class OnComebackActivateCommand : IData
{
    [DataName("sender")] public PlayerId senderId;
    [DataName("target_uid")] public EntityId targetId;
    [DataName("source_uid")] public EntityId sourceId;
}
