using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.entity.change_damage")]
public sealed class OnChangeDamageCommand : IData
{
    [DataName("sender")] public PlayerId sender;
    [DataName("target_uid")] public EntityId entityId;
    /// <summary>One value for each damage part of the attacker.</summary>
    [DataName("damages")] public float[] damages = [];
}
