/*
 * Names one entity for the lobby back end to destroy; the parameterless constructor leaves the
 * default id.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData(BackEnum.Lobby, "xserver.destroy_entity")]
public sealed class DebugDestroyEntityCommand(EntityId entityId) : IData
{
    [DataName("uid")] public EntityId entityId = entityId;

    public DebugDestroyEntityCommand() : this(default) { }
}
