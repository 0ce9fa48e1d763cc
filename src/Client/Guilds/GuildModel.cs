namespace Halden.Guilds;

/// <param name="AvgRating">Despite its name: the rating that a player needs to join.</param>
public sealed record GuildModel(long Id, string Name, string Icon, int AvgRating, int MembersNumber, int MaxMembers)
{
    public const int ShortestName = 3, LongestName = 20;

    public GuildModel(GuildData data)
        : this(data.guildId, data.name, data.icon, data.minRating, data.membersNum, data.maxMembers) { }

    public bool IsFull => MembersNumber >= MaxMembers;
}
