using Engine;

namespace Halden.Guilds;

/// <summary>The numbers and names that the guild windows highlight within a line.</summary>
static class GuildTexts
{
    /// <summary>As "12 /30"; a full guild's number warns.</summary>
    public static string Members(GuildModel guild) =>
        $"{Bold(guild.MembersNumber, guild.IsFull ? "#FE7032" : "white")} /{guild.MaxMembers}";

    public static string Rating(GuildModel guild) => $"<sprite name=\"trophy\"> {Bold(guild.AvgRating, "#FCD63F")}";

    public static string Name(string typed) => $"<color=#FFDC1B>{Markup.Plain(typed)}</color>";

    static string Bold(int number, string color) => $"<font=\"Roboto-Black\"><color={color}>{number}</color></font>";
}
