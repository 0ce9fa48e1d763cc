/*
 * Stores guilds in one table and memberships in another, whose primary key, the player, holds each
 * player to a single guild. Reads of guilds go through Select, which counts the members anew, so a
 * Guild is a snapshot whose Size does not follow AddMember or RemoveMember. Limits on size and
 * rating are not enforced on writing; Membership checks them first.
 */
using Halden.Common;
using Server.Host;

namespace Server.Guilds;

/// <summary>The guilds, and who is in which.</summary>
public sealed class GuildStore
{
    readonly Database database;

    public GuildStore(Database database)
    {
        this.database = database;
        database.Prepare("guilds",
            // The id of a dissolved guild is never given again: a client may still show it.
            """
            create table guilds (
                id integer primary key autoincrement, name text not null, folded_name text not null unique,
                min_rating integer not null, owner integer not null)
            """,
            "create table guild_members (player integer primary key, guild integer not null)",
            "create index guild_members_by_guild on guild_members (guild)");
    }

    public Guild? Find(long id) => Select("id = ?1", id).FirstOrDefault();
    public Guild? FindByName(string name) => Select("folded_name = ?1", Fold(name)).FirstOrDefault();
    /// <summary>
    /// For a player in no guild the inner select gives null, which equals no id, so the result is
    /// null.
    /// </summary>
    public Guild? Of(PlayerId player) => Select("id = (select guild from guild_members where player = ?1)", player.Value).FirstOrDefault();

    /// <exception cref="Refusal">The player is in no guild.</exception>
    public Guild GetOf(PlayerId player) => Of(player) ?? throw new Refusal("The player is in no guild", "guild_refused_no_member");

    /// <summary>A guild of exactly that name first, then the fullest.</summary>
    public List<Guild> Search(string part, int most) =>
        Select("instr(folded_name, ?1) > 0 order by folded_name = ?1 desc, size desc, id limit ?2", Fold(part), most);

    /// <summary>The fullest first.</summary>
    public List<Guild> FindOpen(int rating, int maxMembers, int most) =>
        Select("min_rating <= ?1 and size < ?2 order by size desc, id limit ?3", rating, maxMembers, most);

    public List<PlayerId> Members(long guild) =>
        database.Query("select player from guild_members where guild = ?1 order by player", row => (PlayerId)row.GetInt64(0), guild);

    /// <summary>The owner is its first member.</summary>
    public long Create(string name, int minRating, PlayerId owner)
    {
        // The guild goes in first, because the member's row needs its new id. A folded name
        // already in use breaks the unique constraint and throws.
        long id = database.Query(
            "insert into guilds (name, folded_name, min_rating, owner) values (?1, ?2, ?3, ?4) returning id",
            row => row.GetInt64(0), name, Fold(name), minRating, owner.Value).Single();
        AddMember(id, owner);
        return id;
    }

    /// <summary>
    /// Writes all but the Size, which is counted from guild_members. The folded name has to change
    /// with the name, or searches would go on finding the old one.
    /// </summary>
    public void Save(Guild guild) => database.Execute(
        "update guilds set name = ?2, folded_name = ?3, min_rating = ?4, owner = ?5 where id = ?1",
        guild.Id, guild.Name, Fold(guild.Name), guild.MinRating, guild.Owner.Value);

    /// <summary>For a guild whose members have gone.</summary>
    public void Delete(long guild) => database.Execute("delete from guilds where id = ?1", guild);

    /// <summary>
    /// Throws when the player has a guild already; he must be removed from it first.
    /// </summary>
    public void AddMember(long guild, PlayerId player) => database.Execute("insert into guild_members values (?1, ?2)", player.Value, guild);
    public void RemoveMember(PlayerId player) => database.Execute("delete from guild_members where player = ?1", player.Value);

    /// <summary>
    /// The condition becomes part of the SQL, so it must be fixed text, with the values passed as
    /// ?1 and on. It may continue with an order and a limit, and may use the counted size.
    /// </summary>
    List<Guild> Select(string condition, params object?[] values) => database.Query(
        $"""
        select id, name, min_rating, owner, (select count(*) from guild_members where guild = id) as size
        from guilds where {condition}
        """,
        row => new Guild(row.GetInt64(0), row.GetString(1), row.GetInt32(2), row.GetInt64(3), row.GetInt32(4)), values);

    /// <summary>The database knows the cases of English letters only.</summary>
    static string Fold(string name) => name.ToUpperInvariant();
}
