/*
 * Names an entity and its new target; the two properties give read-only access to the same fields.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.change.target")]
public sealed class OnEntityChangeTargetCommand : IData
{
    [DataName("uid")] public EntityId entityId;
    [DataName("target_uid")] public EntityId targetId;

    public EntityId EntityId => entityId;
    public EntityId TargetId => targetId;
}
