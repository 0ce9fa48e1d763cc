/*
 * Carries out the commands that change guilds and who is in them. Guards such as Applicant,
 * OwnedBy and RuledBy throw a Refusal before anything is written; then GuildStore takes the
 * change, and GuildChat tells the members of joins, departures, new names and new owners.
 * Departures of every kind end in Remove: Leave first finds an heir or dissolves the guild, and
 * Dissolve removes the members one by one.
 */
using Halden.Common;
using Halden.Guilds;
using Halden.Guilds.Commands;
using Server.Accounts;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Guilds;

/// <summary>Founding, joining and leaving, and what only a guild's owner may do.</summary>
sealed class Membership
{
    readonly GuildStore guilds;
    readonly GuildChat chat;
    readonly FriendlyBattles battles;
    readonly PlayerStore players;
    readonly GuildRules rules;
    readonly int unlockRating;

    public Membership(
        GuildStore guilds, GuildChat chat, FriendlyBattles battles, PlayerStore players, AccountStore accounts, GameContent content)
    {
        this.guilds = guilds;
        this.chat = chat;
        this.battles = battles;
        this.players = players;
        rules = content.Section<GuildRules>("guilds");
        unlockRating = content.Record<GuildConfigData>("guilds").unlockRating;
        // A player given up in a move leaves his guild as if he had asked to, so a guild he owned
        // gets an heir or is dissolved.
        accounts.Moved += (givenUp, _) =>
        {
            if (guilds.Of(givenUp) is { } guild) Leave(guild, givenUp);
        };
    }

    [Answers]
    void Found(CreateGuildCommand command, Client client)
    {
        var founder = Applicant(client.Player);
        CheckRating(command.reqRating, founder.Rating);
        long id = guilds.Create(CheckName(command.name, GuildData.None), command.reqRating, founder.Id);
        client.Send(new OnCreateGuildCommand { guildId = id });
    }

    [Answers]
    void Join(JoinGuildCommand command, Client client)
    {
        var player = Applicant(client.Player);
        var guild = guilds.Find(command.guildId) ?? throw new Refusal("There is no such guild", "guild_refused_gone");
        if (guild.Size >= rules.maxMembers) throw new Refusal("The guild is full", "guild_join_full");
        if (player.Rating < guild.MinRating) throw new Refusal("The rating is too low for this guild", "guild_join_rating");
        guilds.AddMember(guild.Id, player.Id);
        // The newcomer is no reader of the chat yet; he gets this message with the history, once
        // GuildDirectory admits him.
        chat.Post(guild, GuildChatMessageTypeEnum.NewUser, player.Id);
    }

    [Answers]
    void Leave(LeaveGuildCommand _, Client client) => Leave(guilds.GetOf(client.Player), client.Player);

    [Answers]
    void Change(UpdateGuildCommand command, Client client)
    {
        var guild = OwnedBy(client.Player, command.guildId);
        // What the guild asks already may stay, although the owner's own rating has fallen below it.
        CheckRating(command.minRating, Math.Max(guild.MinRating, players.Get(client.Player).Rating));
        // An unchanged name skips CheckName, so a change of the rating alone is not refused over
        // the name.
        string name = command.newName == guild.Name ? guild.Name : CheckName(command.newName, guild.Id);
        guilds.Save(guild with { Name = name, MinRating = command.minRating });
        if (name != guild.Name) chat.Post(guild, GuildChatMessageTypeEnum.Rename, client.Player, name);
    }

    [Answers]
    void Dissolve(DeleteGuildCommand command, Client client) => Dissolve(OwnedBy(client.Player, command.guildId));

    [Answers]
    void Dismiss(KickFromGuildCommand command, Client client) => Remove(RuledBy(client.Player, command.userId), command.userId);

    [Answers]
    void HandOver(SetGuildOwnerCommand command, Client client) => HandOver(RuledBy(client.Player, command.userId), command.userId);

    void Leave(Guild guild, PlayerId member)
    {
        // His client goes on waiting for an opponent until it is told that his invitation is over.
        battles.Withdraw(member);
        // Comes before the posts below, so the one who leaves hears neither of the new owner nor
        // of his own going.
        chat.Expel(member);
        var others = guilds.Members(guild.Id).Where(other => other != member).Select(players.Get);
        // Among equal ratings the lowest player id inherits: with 4 at 900, 7 at 1500 and 9 at
        // 1500 it is 7. Ownership passes before the removal, so the owner stays one of the
        // members.
        if (others.MaxBy(other => other.Rating) is not { } heir) Dissolve(guild);
        else Remove(member == guild.Owner ? HandOver(guild, heir.Id) : guild, member);
    }

    Guild HandOver(Guild guild, PlayerId heir)
    {
        var handed = guild with { Owner = heir };
        guilds.Save(handed);
        // Posted under the old owner's nickname, but with the role of a plain member, which he has
        // in the changed guild.
        chat.Post(handed, GuildChatMessageTypeEnum.ChangeOwner, guild.Owner, subject: heir);
        return handed;
    }

    void Remove(Guild guild, PlayerId member)
    {
        // The order matters: ReadersOf needs both the stored membership and the admitted reader,
        // so a dismissed player hears of his invitation's end and his removal only before the last
        // two steps.
        battles.Withdraw(member);
        chat.Post(guild, GuildChatMessageTypeEnum.RemoveUser, member);
        chat.Expel(member);
        guilds.RemoveMember(member);
    }

    void Dissolve(Guild guild)
    {
        var members = guilds.Members(guild.Id);
        // Invitations end before anyone is removed; otherwise members removed early would miss the
        // later ends. The chat's Delete spares invitations, so none may be left by then.
        members.ForEach(battles.Withdraw);
        foreach (var member in members) Remove(guild, member);
        chat.Delete(guild);
        guilds.Delete(guild.Id);
    }

    Player Applicant(PlayerId id)
    {
        var player = players.Get(id);
        if (player.Rating < unlockRating) throw new Refusal("Guilds are not open to this player yet", "guild_join_rating");
        if (guilds.Of(id) != null) throw new Refusal("The player is in a guild already", "guild_refused_member");
        return player;
    }

    /// <param name="named">The guild that the command names, if it names one.</param>
    Guild OwnedBy(PlayerId owner, long? named = null)
    {
        var guild = guilds.Of(owner);
        // Without a named guild the id is compared with itself and passes.
        bool isHis = guild != null && guild.Owner == owner && guild.Id == (named ?? guild.Id);
        return isHis ? guild! : throw new Refusal("Only the guild's owner may do that", "guild_refused_no_owner");
    }

    /// <summary>The guild that the one owns and the other is a plain member of.</summary>
    Guild RuledBy(PlayerId owner, PlayerId member)
    {
        var guild = OwnedBy(owner);
        // A player without a guild gives null here, which equals no id. The owner is excluded, so
        // he can't dismiss himself or hand the guild to himself.
        bool isRuled = member != owner && guilds.Of(member)?.Id == guild.Id;
        return isRuled ? guild : throw new Refusal("That is no other member of the guild", "guild_refused_stranger");
    }

    /// <summary>The name as it is stored.</summary>
    /// <param name="guild">Which is to bear it; it may have it already.</param>
    string CheckName(string typed, long guild)
    {
        string name = typed.Trim();
        if (name.Length is < GuildModel.ShortestName or > GuildModel.LongestName)
            throw new Refusal("The name is too short or too long", "guild_name_length");
        if (PublicName.FindFault(name) is { } fault) throw new Refusal("The name can't be read", fault);
        // FindByName ignores case, so Wolves is taken once WOLVES exists; yet a guild may change
        // the case of its own name, being the bearer itself.
        if (guilds.FindByName(name) is { } bearer && bearer.Id != guild) throw new Refusal("The name is taken", "guild_name_taken");
        return name;
    }

    static void CheckRating(int minRating, int highest)
    {
        // Both ends are allowed: with a highest of 1200, 0 and 1200 pass and 1201 is refused.
        if (minRating < 0 || minRating > highest) throw new Refusal("A guild can't ask for that rating");
    }
}
