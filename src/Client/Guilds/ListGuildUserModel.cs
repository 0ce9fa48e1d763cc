using Halden.Common;

namespace Halden.Guilds;

/// <param name="Position">From 1, by rating.</param>
public sealed record ListGuildUserModel(PlayerId UserId, int Position, GuildMemberTypeEnum MemberType);
