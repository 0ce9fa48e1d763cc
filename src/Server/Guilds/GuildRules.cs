using Quillfen.Stratum.Data;

namespace Server.Guilds;

/// <summary>What server.json says about guilds.</summary>
public sealed class GuildRules : IData
{
    [DataName("max_members")] public int maxMembers;
    [DataName("invitation_seconds")] public int invitationSeconds;
    [DataName("recommended")] public int recommended;
    [DataName("search_results")] public int searchResults;
    [DataName("chat_messages_kept")] public int chatMessagesKept;
    /// <summary>A player writes at most so many messages within so many seconds.</summary>
    [DataName("chat_burst_messages")] public int chatBurstMessages;
    [DataName("chat_burst_seconds")] public int chatBurstSeconds;
}
