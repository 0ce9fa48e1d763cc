/*
 * Pairs the requests that look up guilds and their members with the answers to them. A request
 * names its backend and an "xserver" command, and the answer has the "xclient" name with the same
 * ending. Nothing here sends or waits: these are plain carriers of data.
 */
using Halden.Common;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Guilds.Commands;

[CommandData(BackEnum.Guilds, "xserver.get_guild_info")]
public sealed class GetGuildInfoCommand : IData
{
    /// <summary><see cref="GuildData.None"/> asks for the guild of the user.</summary>
    [DataName("guild_id")] public long guildId;
    [DataName("user_id")] public long userId;
}

/// <summary>
/// Inherits GuildData, so the fields of the guild stand at the top of the answer and not in a list
/// as in the searches below.
/// </summary>
[CommandData("xclient.get_guild_info")]
public sealed class OnGetGuildInfoCommand : GuildData
{
    [DataName("min_rais_lockedting")] public int isGuildPrivate;
}

[CommandData(BackEnum.Guilds, "xserver.get_guild_user_list")]
public sealed class GetGuidUsersCommand : IData
{
    [DataName("guild_id")] public long guildId;
}

[CommandData("xclient.get_guild_user_list")]
public sealed class OnGetGuidUsersCommand : IData
{
    /// <summary>
    /// Empty from the start, so a loop over a fresh object is harmless.
    /// </summary>
    [DataName("users")] public UserData[] users = [];

    public sealed class UserData : IData, ICustomData
    {
        [DataName("role")] public GuildMemberTypeEnum memberType;
        [DataName("user_id")] public PlayerId userId;
        [DataName("user_rating")] public int rating;

        /// <summary>
        /// Reads the role again by its data name, as the chat does. Without this a role that merely
        /// equals a member's own name would count.
        /// </summary>
        public void Parse(DataParser parser, JToken token) => memberType = parser.ByDataName(token["role"], memberType);
    }
}

[CommandData(BackEnum.Guilds, "xserver.find_guild_by_name")]
public sealed class SearchGuildsCommand : IData
{
    [DataName("guild_name")] public string text = "";
}

[CommandData("xclient.find_guild_by_name")]
public sealed class OnSearchGuildsCommand : IData
{
    [DataName("guilds")] public GuildData[] results = [];
}

/// <summary>
/// Carries no fields: the command's name is the whole request.
/// </summary>
[CommandData(BackEnum.Guilds, "xserver.get_recommended_guilds")]
public sealed class GetRecommendedGuildsCommand : IData;

[CommandData("xclient.get_recommended_guilds")]
public sealed class OnGetRecommendedGuildsCommand : IData
{
    [DataName("guilds")] public GuildData[] guilds = [];
}
