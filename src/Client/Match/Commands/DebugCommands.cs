using Halden.Combat.Maps;
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

// For development; nothing in the game sends or hears them.

/// <summary>Asks where an entity stands on the server.</summary>
[CommandData(BackEnum.Lobby, "xserver.get_pos")]
public sealed class DebugGetPosCommand : IData
{
    [DataName("uid")] public EntityId entityId;
}

[CommandData("xclient.entity_pos")]
public sealed class OnDebugEntityPositionCommand : IData
{
    [DataName("uid")] public EntityId entityId;
    /// <summary>Index of the physics cell.</summary>
    [DataName("pos")] public int position;

    public PhysicsCell Position => Map.PhysicsGetPosition(position);
}

/// <summary>Asks for a match without a search.</summary>
[CommandData(BackEnum.Game, "xserver.dev_direct_fight")]
public sealed class DebugForceStartBattle : IData
{
    [DataName("map_id")] public string mapId = "";
    [DataName("opponents")] public PlayerId[] opponents = [];
}

[CommandData(BackEnum.UserInfo, "xserver.dev_online_users")]
public sealed class GetOnlineUsersCommand : IData;

[CommandData("xclient.dev_online_users")]
public sealed class OnDebugSyncOnlineUsersCommand : IData
{
    [DataName("data")] public PlayerId[] data = [];
}
