using Halden.Common;
using Halden.Guilds;
using Halden.Guilds.Commands;
using Quillfen.Stratum.Data;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Guilds;

/// <summary>Brings each message of a guild to each of its members once: with the history, or when it is posted.</summary>
sealed class GuildChat(GuildStore guilds, ChatStore store, PlayerStore players, DataParser parser, GameContent content, TimeProvider time)
{
    readonly GuildRules rules = content.Section<GuildRules>("guilds");
    /// <summary>The connections that have got their guild's history.</summary>
    readonly Dictionary<PlayerId, Client> readers = [];
    readonly List<(PlayerId Writer, long Time)> recent = [];

    /// <summary>Sends a member the history, unless he has it, and from then on what is posted.</summary>
    public void Admit(Client client, Guild guild)
    {
        if (!readers.TryAdd(client.Player, client)) return;
        foreach (var message in store.All(guild.Id))
        {
            // A client that hears its own invitation begins to wait for an opponent.
            bool isOwnInvitation = message.Type == GuildChatMessageTypeEnum.Match && message.Player == client.Player;
            if (!isOwnInvitation) Send(client, message);
        }
    }

    public void Expel(PlayerId player) => readers.Remove(player);

    public IEnumerable<Client> ReadersOf(long guild) => guilds.Members(guild).Select(readers.GetValueOrDefault).OfType<Client>();

    /// <param name="author">Gives the message its nickname and role.</param>
    /// <param name="subject">Whom it is about, if not about its author.</param>
    public ChatMessage Post(Guild guild, GuildChatMessageTypeEnum type, PlayerId author, string text = "", PlayerId? subject = null)
    {
        long now = time.GetUtcNow().ToUnixTimeSeconds();
        var message = store.Add(guild.Id, new(0, type, now, guild.RoleOf(author), players.Get(author).Nickname, subject ?? author, text));
        store.Trim(guild.Id, rules.chatMessagesKept);
        foreach (var reader in ReadersOf(guild.Id)) Send(reader, message);
        return message;
    }

    public void Delete(Guild guild) => store.Trim(guild.Id, kept: 0);

    [Answers]
    void Write(SendToGuildChatCommand command, Client client)
    {
        var guild = guilds.GetOf(client.Player);
        string text = command.message.Trim();
        if (text == "") return;
        if (text.Length > GuildChatMessageModel.LongestText || text.Any(char.IsControl)) throw new Refusal("That is no message");
        recent.RemoveAll(written => time.GetElapsedTime(written.Time).TotalSeconds >= rules.chatBurstSeconds);
        if (recent.Count(written => written.Writer == client.Player) >= rules.chatBurstMessages)
            throw new Refusal("The messages come too fast", "guild_chat_too_fast");
        recent.Add((client.Player, time.GetTimestamp()));
        Post(guild, GuildChatMessageTypeEnum.Text, client.Player, text);
    }

    /// <summary>A client that begins anew has an empty chat.</summary>
    [AtLogin(Stage.Settle), AtLeave]
    void Forget(Client client) => Expel(client.Player);

    void Send(Client client, ChatMessage message) => client.Send("xclient.chat_message", message.Write(parser));
}
