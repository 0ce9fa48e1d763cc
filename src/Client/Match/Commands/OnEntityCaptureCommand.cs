using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.capture.entity")]
public sealed class OnEntityCaptureCommand : IData
{
    /// <summary>The new owner.</summary>
    [DataName("sender")] public PlayerId ownerId;
    [DataName("target_uid")] public EntityId entityId;
    /// <summary>What feeds the tower from now on.</summary>
    [DataName("invader_uid")] public EntityId parentId;
}
