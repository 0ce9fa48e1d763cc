using Halden.Common;

namespace Halden.Guilds;

/// <param name="Message">Plain text, also where the game has written it: it holds names that players typed.</param>
/// <param name="SendTime">In local time.</param>
public sealed record GuildChatMessageModel(
    long Id, string Message, string DisplayName, GuildMemberTypeEnum MemberType,
    PlayerId Sender, DateTime SendTime, GuildChatMessageTypeEnum MessageType)
{
    public const int LongestText = 200;
}
