/*
 * Defines what client and server exchange about the chat and about friendly matches: "xserver"
 * names go out and "xclient" names come in. A received chat message is read in two steps, first
 * the common fields and later, from the raw token, the payload of its type.
 */
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Guilds.Commands;

[CommandData(BackEnum.Guilds, "xserver.chat_send")]
public sealed class SendToGuildChatCommand : IData
{
    [DataName("message")] public string message = "";
}

/// <summary>What all messages have in common. The keys of the payload of its type stand beside these.</summary>
[CommandData("xclient.chat_message")]
public sealed class OnReceiveChatMessageCommand : IData, ICustomData
{
    [DataName("type")] public GuildChatMessageTypeEnum type;
    [DataName("id")] public long messageId;
    /// <summary>Seconds since 1970.</summary>
    [DataName("timestamp")] public long sendTimeStamp;
    [DataName("role")] public GuildMemberTypeEnum memberType;
    /// <summary>
    /// A null from the server becomes an empty text, so readers need no check.
    /// </summary>
    [DataName("nickname")] public string displayName { get; set => field = value ?? ""; } = "";
    /// <summary>
    /// An empty object until Parse has run, so GetRaw gives no null before that.
    /// </summary>
    JToken raw = new JObject();

    /// <summary>
    /// Keeps the whole token for the payload and reads both enums by their data names. A value that
    /// is no text leaves the field as it was.
    /// </summary>
    public void Parse(DataParser parser, JToken token)
    {
        raw = token;
        type = parser.ByDataName(token["type"], type);
        memberType = parser.ByDataName(token["role"], memberType);
    }

    public JToken GetRaw() => raw;
}

[CommandData(BackEnum.Guilds, "xserver.guild.create_match")]
public sealed class GuildCreateMatchCommand : IData;

[CommandData(BackEnum.Guilds, "xserver.guild.join_match")]
public sealed class GuildJoinMatchCommand : IData
{
    [DataName("match_key")] public string matchKey = "";
}

[CommandData(BackEnum.Guilds, "xserver.guild.cancel_match")]
public sealed class GuildCancelMatchCommand : IData;

[CommandData("xclient.guild.match_canceled")]
public sealed class OnGuildMatchCanceledCommand : IData
{
    [DataName("chat_msg_id")] public long chatMsgId;
    [DataName("match_key")] public string matchKey = "";
}
