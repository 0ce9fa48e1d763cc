/*
 * Describes the payloads of the chat messages, one class for each type that carries a view. Their
 * keys lie in the same object as the common fields, so each is parsed from the raw token of the
 * push.
 */
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Guilds.Commands;

public sealed class GuildChatMessageTextData : IData
{
    /// <summary>
    /// A null becomes an empty text, so a message can be built from it without a check.
    /// </summary>
    [DataName("message")] public string message { get; set => field = value ?? ""; } = "";
    [DataName("sender_id")] public PlayerId senderId;
}

public sealed class GuildChatMessageMatchCreateData : IData
{
    [DataName("id")] public int messageId;
    [DataName("sender_id")] public PlayerId sender;
    [DataName("match_key")] public string matchKey = "";
}

public sealed class GuildChatMessageRenameData : IData
{
    [DataName("new_name")] public string newName = "";
    [DataName("user_id")] public PlayerId userId;
}

public sealed class GuildChatMessageChangeOwnerData : IData
{
    /// <summary>
    /// An id without a nickname, which is why the name has to be asked for separately.
    /// </summary>
    [DataName("new_owner")] public PlayerId newOwnerId;
}

public sealed class GuildChatMessageNewUserData : IData
{
    [DataName("user_id")] public PlayerId userId;
}

public sealed class GuildChatMessageRemoveUserData : IData
{
    [DataName("user_id")] public PlayerId userId;
}
