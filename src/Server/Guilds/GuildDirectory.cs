/*
 * Answers the clients' questions about guilds: each handler reads GuildStore, and the generic
 * Describe turns a Guild into the data that is sent. No guild is changed here. Asking about a
 * single guild still has an effect, since that is what admits a member to his guild's chat.
 */
using Halden.Guilds;
using Halden.Guilds.Commands;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Guilds;

/// <summary>What everybody may know about guilds.</summary>
sealed class GuildDirectory(GuildStore guilds, GuildChat chat, PlayerStore players, GameContent content)
{
    readonly GuildRules rules = content.Section<GuildRules>("guilds");

    [Answers]
    void Describe(GetGuildInfoCommand command, Client client)
    {
        // The guild's id takes precedence; the user's id finds the guild only when the command
        // names none.
        var guild = command.guildId == GuildData.None ? guilds.Of(command.userId) : guilds.Find(command.guildId);
        client.Send(guild == null ? new OnGetGuildInfoCommand { guildId = GuildData.None } : Describe<OnGetGuildInfoCommand>(guild));
        // A client empties its chat when it learns of another guild, so the history has to follow this reply.
        bool asksForHimself = command.userId == client.Player;
        // Needs the asker's own user id even when the command names the guild by id; another's
        // guild opens no chat.
        if (asksForHimself && guild != null && guild.Id == guilds.Of(client.Player)?.Id) chat.Admit(client, guild);
    }

    [Answers]
    void ListMembers(GetGuidUsersCommand command, Client client)
    {
        var guild = guilds.Find(command.guildId);
        // Runs once per member, so the null of an unknown guild is not touched: it has no members,
        // and the reply is an empty list.
        var members = guilds.Members(command.guildId).Select(member => new OnGetGuidUsersCommand.UserData
        {
            userId = member,
            memberType = guild!.RoleOf(member),
            rating = players.Get(member).Rating,
        });
        client.Send(new OnGetGuidUsersCommand { users = [.. members] });
    }

    [Answers]
    void Search(SearchGuildsCommand command, Client client)
    {
        var found = guilds.Search(command.text.Trim(), rules.searchResults);
        client.Send(new OnSearchGuildsCommand { results = [.. found.Select(Describe<GuildData>)] });
    }

    [Answers]
    void Recommend(GetRecommendedGuildsCommand _, Client client)
    {
        var open = guilds.FindOpen(players.Get(client.Player).Rating, rules.maxMembers, rules.recommended);
        client.Send(new OnGetRecommendedGuildsCommand { guilds = [.. open.Select(Describe<GuildData>)] });
    }

    T Describe<T>(Guild guild) where T : GuildData, new() => new()
    {
        guildId = guild.Id,
        name = guild.Name,
        membersNum = guild.Size,
        maxMembers = rules.maxMembers,
        minRating = guild.MinRating,
        ownerId = guild.Owner,
    };
}
