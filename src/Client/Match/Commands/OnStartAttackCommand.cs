/*
 * Tells that one entity begins to attack another, with a player's id beside those of the two
 * entities.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.attack.start")]
public sealed class OnStartAttackCommand : IData
{
    [DataName("sender")] public PlayerId senderId;
    [DataName("target_uid")] public EntityId targetId;
    /// <summary>The attacker.</summary>
    [DataName("source_uid")] public EntityId sourceId;
}
