using Halden.Common;
using Halden.Guilds;
using Halden.Guilds.Commands;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Server.Guilds;

/// <param name="Time">Seconds since 1970.</param>
/// <param name="Player">Who has written or acted; of a hand-over the new owner.</param>
/// <param name="Text">What was written, a guild's new name or the key of an invitation.</param>
public sealed record ChatMessage(
    long Id, GuildChatMessageTypeEnum Type, long Time, GuildMemberTypeEnum Role, string Nickname, PlayerId Player, string Text)
{
    /// <summary>The arguments of its push.</summary>
    public JObject Write(DataParser parser)
    {
        var args = parser.SerializeNested(Head);
        args.Merge(parser.SerializeNested(Payload));
        return args;
    }

    OnReceiveChatMessageCommand Head =>
        new() { type = Type, messageId = Id, sendTimeStamp = Time, memberType = Role, displayName = Nickname };

    IData Payload => Type switch
    {
        GuildChatMessageTypeEnum.Text => new GuildChatMessageTextData { message = Text, senderId = Player },
        GuildChatMessageTypeEnum.Match => new GuildChatMessageMatchCreateData { messageId = (int)Id, sender = Player, matchKey = Text },
        GuildChatMessageTypeEnum.Rename => new GuildChatMessageRenameData { newName = Text, userId = Player },
        GuildChatMessageTypeEnum.ChangeOwner => new GuildChatMessageChangeOwnerData { newOwnerId = Player },
        GuildChatMessageTypeEnum.NewUser => new GuildChatMessageNewUserData { userId = Player },
        GuildChatMessageTypeEnum.RemoveUser => new GuildChatMessageRemoveUserData { userId = Player },
        _ => throw new InvalidOperationException($"A message of the type {Type} has no payload"),
    };
}
