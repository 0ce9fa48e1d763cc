using System.Security.Cryptography;
using Halden.Common;
using Halden.Data;
using Halden.Guilds;
using Halden.Guilds.Commands;
using Server.Combat;
using Server.Content;
using Server.Host;
using Server.Matches;

namespace Server.Guilds;

/// <summary>The invitations in the guilds' chats, and the matches that come of them.</summary>
sealed class FriendlyBattles
{
    /// <summary>How long a fighter whose connection is interrupted keeps the other waiting for the start.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    readonly GuildStore guilds;
    readonly GuildChat chat;
    readonly ChatStore messages;
    readonly Contenders contenders;
    readonly MatchMaker matchMaker;
    readonly Matches.Matches matches;
    readonly Schedule schedule;
    readonly TimeSpan life;
    readonly List<Invitation> open = [];

    public FriendlyBattles(
        GuildStore guilds, GuildChat chat, ChatStore messages, Contenders contenders, MatchMaker matchMaker,
        Matches.Matches matches, Clients clients, Schedule schedule, GameContent content)
    {
        this.guilds = guilds;
        this.chat = chat;
        this.messages = messages;
        this.contenders = contenders;
        this.matchMaker = matchMaker;
        this.matches = matches;
        this.schedule = schedule;
        life = TimeSpan.FromSeconds(content.Section<GuildRules>("guilds").invitationSeconds);
        // A game that was killed looks like an interruption for a long while, and nobody should accept its invitation meanwhile.
        clients.Reached += (client, isReached) =>
        {
            if (isReached) return;
            Withdraw(client);
            schedule.After(Patience, () =>
            {
                if (!client.IsReached && clients.All.Contains(client)) Miss(client);
            });
        };
    }

    /// <summary>Ends the player's invitation, if he has one.</summary>
    public void Withdraw(PlayerId player)
    {
        if (open.Find(invitation => invitation.Inviter.Player == player) is { } his) End(his);
    }

    [Answers]
    void Invite(GuildCreateMatchCommand _, Client client)
    {
        var guild = guilds.GetOf(client.Player);
        if (IsBusy(client.Player)) throw new Refusal("The player waits for a match or is in one", "guild_battle_busy");
        var inviter = contenders.WithLastDeck(client.Player);
        var message = chat.Post(guild, GuildChatMessageTypeEnum.Match, client.Player, RandomNumberGenerator.GetHexString(32));
        var invitation = new Invitation(message.Text, message.Id, guild.Id, inviter);
        open.Add(invitation);
        schedule.After(life, () => End(invitation));
    }

    [Answers]
    void Cancel(GuildCancelMatchCommand _, Client client) => Withdraw(client);

    /// <summary>The client waits from now on, so it has to hear of a match or of a cancel.</summary>
    [Answers]
    void Accept(GuildJoinMatchCommand command, Client client)
    {
        long? guild = guilds.Of(client.Player)?.Id;
        var invitation = open.Find(invitation => invitation.Key == command.matchKey && invitation.Guild == guild);
        if (invitation == null || IsBusy(client.Player))
        {
            client.Send(new OnGuildMatchCanceledCommand { chatMsgId = invitation?.MessageId ?? 0, matchKey = command.matchKey });
        }
        else if (matchMaker.IsBusy(invitation.Inviter.Player)) End(invitation);
        else
        {
            matchMaker.Pair(GameModeEnum.Guild, invitation.Inviter, contenders.WithLastDeck(client.Player));
            End(invitation, invitation.Inviter.Player, client.Player);
        }
    }

    [AtLogin(Stage.Settle), AtLeave]
    void Withdraw(Client client) => Withdraw(client.Player);

    [AtLeave]
    void Miss(Client client)
    {
        if (matches.Of(client.Player) is FriendlyMatch match) match.Miss(match.SeatOf(client.Player));
    }

    bool IsBusy(PlayerId player) => matchMaker.IsBusy(player) || open.Exists(invitation => invitation.Inviter.Player == player);

    /// <param name="fighters">Are not told of the end: that message would send them back to the menu.</param>
    void End(Invitation invitation, params PlayerId[] fighters)
    {
        if (!open.Remove(invitation)) return;
        messages.Remove(invitation.MessageId);
        foreach (var reader in chat.ReadersOf(invitation.Guild).Where(reader => !fighters.Contains(reader.Player)))
            reader.Send(new OnGuildMatchCanceledCommand { chatMsgId = invitation.MessageId, matchKey = invitation.Key });
    }

    sealed record Invitation(string Key, long MessageId, long Guild, Contender Inviter);
}
