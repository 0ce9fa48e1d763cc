using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Guilds;

/// <summary>A guild as the server describes it.</summary>
public class GuildData : IData
{
    /// <summary>In place of an id: no guild.</summary>
    public const long None = -1;

    /// <summary>The key of the emblem; empty for the usual one.</summary>
    [DataName("avatar")] public string icon { get; set => field = value ?? ""; } = "";
    [DataName("guild_id")] public long guildId;
    [DataName("guild_name")] public string name { get; set => field = value ?? ""; } = "";
    [DataName("members_count")] public int membersNum;
    [DataName("max_members")] public int maxMembers;
    [DataName("min_rating")] public int minRating;
    [DataName("owner_id")] public PlayerId ownerId;
}
