/*
 * Carries profiles and statistics between client and server: the player's own by sync and save,
 * those of others by request and reply.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Data.Profile;

[CommandData("xclient.sync.profile")]
public sealed class OnSyncUserCommand : IData
{
    [DataName("data")] public UserData data = new();
}

/// <summary>
/// Players unknown to the server are left out, so UserController matches replies to requests by the
/// ids and not by position.
/// </summary>
[CommandData("xclient.user_data")]
public sealed class OnUserInfoCommand : IData
{
    [DataName("data")] public UserInfo[] data = [];
}

[CommandData("xclient.user_stat")]
public sealed class OnUserStatCommand : IData
{
    [DataName("data")] public UserStat[] data = [];
}

/// <summary>Asks for the profiles of players, answered by <see cref="OnUserInfoCommand"/> with all of them.</summary>
[CommandData(BackEnum.UserInfo, "xserver.get_user_data")]
public sealed class RequestUserInfoCommand : IData
{
    [DataName("user_ids")] public PlayerId[] userIds = [];
}

/// <summary>
/// Goes to the same back end as the request for profiles, but asks for statistics.
/// </summary>
[CommandData(BackEnum.UserInfo, "xserver.get_user_stat")]
public sealed class RequestUserStatCommand : IData
{
    [DataName("user_ids")] public PlayerId[] userIds = [];
}

[CommandData(BackEnum.Game, "xserver.save_profile")]
public sealed class SaveUserCommand : IData
{
    /// <summary>
    /// SetNickname fills only this and leaves the lobby name empty.
    /// </summary>
    [DataName("name")] public string? name;
    [DataName("lobby_name")] public string lobbyName = "";
}

/// <summary>Asks for <see cref="OnSyncUserCommand"/>.</summary>
[CommandData(BackEnum.Game, "xserver.sync_profile")]
public sealed class ForceSyncUserCommand : IData;

/// <summary>
/// Names the chosen biome by its id alone.
/// </summary>
[CommandData(BackEnum.Game, "xserver.biome_change")]
public sealed class ChangeBiomeCommand : IData
{
    [DataName("biome")] public string biomeId = "";
}
