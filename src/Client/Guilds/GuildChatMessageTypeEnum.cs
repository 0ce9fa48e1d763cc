/*
 * Maps the server's names for chat messages to types. Unknown, the default, has no name and is
 * refused.
 */
using Quillfen.Stratum.Data;

namespace Halden.Guilds;

public enum GuildChatMessageTypeEnum
{
    Unknown,
    [DataName("text")] Text,
    [DataName("guild_create_match")] Match,
    [DataName("guild_rename")] Rename,
    [DataName("guild_change_owner")] ChangeOwner,
    [DataName("guild_new_user")] NewUser,
    [DataName("guild_remove_user")] RemoveUser,
}
