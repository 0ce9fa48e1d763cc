/*
 * Names the tower that is activated by its entity id alone.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.activate.tower")]
public sealed class OnTowerActivateCommand : IData
{
    [DataName("uid")] public EntityId entityId;
}
