/*
 * Holds the requests that found, join, leave, change and dissolve a guild or change who belongs to
 * it and leads it. Founding has an answer of its own here, which brings the id of the new guild.
 * The rest are requests alone.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Guilds.Commands;

[CommandData(BackEnum.Guilds, "xserver.guild_create")]
public sealed class CreateGuildCommand : IData
{
    [DataName("guild_name")] public string name = "";
    [DataName("min_rating")] public int reqRating;
}

[CommandData("xclient.guild_create")]
public sealed class OnCreateGuildCommand : IData
{
    [DataName("guild_id")] public long guildId;
}

[CommandData(BackEnum.Guilds, "xserver.guild_enter")]
public sealed class JoinGuildCommand : IData
{
    [DataName("guild_id")] public long guildId;
}

/// <summary>
/// Names neither guild nor user, unlike the request to delete, which carries the id of the guild.
/// </summary>
[CommandData(BackEnum.Guilds, "xserver.leave_guild")]
public sealed class LeaveGuildCommand : IData;

[CommandData(BackEnum.Guilds, "xserver.guild_delete")]
public sealed class DeleteGuildCommand : IData
{
    [DataName("guild_id")] public long guildId;
}

[CommandData(BackEnum.Guilds, "xserver.kick_user_from_guild")]
public sealed class KickFromGuildCommand : IData
{
    [DataName("user_id")] public PlayerId userId;
}

[CommandData(BackEnum.Guilds, "xserver.guild_change_owner")]
public sealed class SetGuildOwnerCommand : IData
{
    [DataName("new_owner")] public PlayerId userId;
}

/// <summary>
/// Name and rating travel together, so a change of one has to send the present value of the other
/// as well.
/// </summary>
[CommandData(BackEnum.Guilds, "xserver.guild_update")]
public sealed class UpdateGuildCommand : IData
{
    [DataName("guild_id")] public long guildId;
    [DataName("new_name")] public string newName = "";
    [DataName("min_rating")] public int minRating;
}
