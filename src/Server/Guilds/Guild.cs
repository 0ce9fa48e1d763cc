/*
 * Holds a guild as GuildStore read it; RoleOf takes anyone but the owner, even a stranger, for a
 * member.
 */
using Halden.Common;
using Halden.Guilds;

namespace Server.Guilds;

/// <param name="Size">The number of its members.</param>
public sealed record Guild(long Id, string Name, int MinRating, PlayerId Owner, int Size)
{
    public GuildMemberTypeEnum RoleOf(PlayerId member) => member == Owner ? GuildMemberTypeEnum.Admin : GuildMemberTypeEnum.Member;
}
