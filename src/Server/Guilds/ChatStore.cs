using Halden.Guilds;
using Microsoft.Data.Sqlite;
using Server.Host;

namespace Server.Guilds;

/// <summary>The last messages of each guild, with its open invitations.</summary>
public sealed class ChatStore
{
    const int invitation = (int)GuildChatMessageTypeEnum.Match;

    readonly Database database;

    public ChatStore(Database database)
    {
        this.database = database;
        database.Prepare("guild_chat",
            """
            create table guild_messages (
                id integer primary key autoincrement, type integer not null, time integer not null, role integer not null,
                nickname text not null, player integer not null, text text not null, guild integer not null)
            """,
            "create index guild_messages_by_guild on guild_messages (guild)");
        // Invitations end with the server's run, like the connections of those who sent them.
        database.Execute("delete from guild_messages where type = ?1", invitation);
    }

    /// <summary>The oldest first.</summary>
    public List<ChatMessage> All(long guild) => database.Query("select * from guild_messages where guild = ?1 order by id", Read, guild);

    /// <summary>Gives the message its id.</summary>
    public ChatMessage Add(long guild, ChatMessage message) => database.Query(
        "insert into guild_messages values (null, ?1, ?2, ?3, ?4, ?5, ?6, ?7) returning *", Read,
        (int)message.Type, message.Time, (int)message.Role, message.Nickname, message.Player.Value, message.Text, guild).Single();

    /// <summary>Keeps so many of the newest messages. Invitations do not count, and stay until they end.</summary>
    public void Trim(long guild, int kept) => database.Execute(
        """
        delete from guild_messages where id in (
            select id from guild_messages where guild = ?1 and type != ?2 order by id desc limit -1 offset ?3)
        """, guild, invitation, kept);

    public void Remove(long message) => database.Execute("delete from guild_messages where id = ?1", message);

    static ChatMessage Read(SqliteDataReader row) => new(
        row.GetInt64(0), (GuildChatMessageTypeEnum)row.GetInt32(1), row.GetInt64(2), (GuildMemberTypeEnum)row.GetInt32(3),
        row.GetString(4), row.GetInt64(5), row.GetString(6));
}
