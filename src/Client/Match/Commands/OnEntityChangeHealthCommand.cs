/*
 * Reports an entity's health as an absolute value, not as a difference, and names the entity that
 * the change came from.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.change.health")]
public sealed class OnEntityChangeHealthCommand : IData
{
    [DataName("sender")] public PlayerId sender;
    [DataName("target_uid")] public EntityId entityId;
    [DataName("source_uid")] public EntityId sourceEntityId;
    /// <summary>The new health.</summary>
    [DataName("absolute")] public float absolute;
}
