/*
 * Tells the new maximum health of an entity; its current health is not part of the message.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.entity.change_max_health")]
public sealed class OnChangeMaxHealthCommand : IData
{
    [DataName("sender")] public PlayerId sender;
    [DataName("target_uid")] public EntityId entityId;
    [DataName("max_health")] public float maxHealth;
}
