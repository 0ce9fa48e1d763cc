using Halden.Common;
using Microsoft.Data.Sqlite;
using Server.Host;

namespace Server.Accounts;

/// <summary>
/// Who has ever signed in, and by what: the ids of devices and of other accounts.
/// Only hashes of these are kept: whoever steals them cannot sign in with them.
/// </summary>
public sealed class AccountStore
{
    readonly Database database;
    readonly TimeProvider time;

    public AccountStore(Database database, TimeProvider time)
    {
        this.database = database;
        this.time = time;
        database.Prepare("accounts",
            "create table accounts (id integer primary key autoincrement, registered integer not null, visits integer not null default 0)",
            "insert into sqlite_sequence values ('accounts', 1000)", // The small numbers stand for opponents that are no players.
            "create table devices (hash text primary key, account integer not null references accounts (id))",
            "alter table devices rename to logins",
            "alter table accounts add column seen integer not null default 0");
    }

    /// <summary>The first account was given up for the second, in this turn. Nobody will play it again: it has to leave all lists.</summary>
    public event Action<PlayerId, PlayerId>? Moved;

    /// <summary>The account of any of the logins, the first that has one; else a new one. From now on all of them lead there.</summary>
    public Account Visit(IReadOnlyList<string> logins)
    {
        var id = Find(logins) ?? Register();
        Link(logins, id);
        return database.Query("update accounts set visits = visits + 1, seen = ?2 where id = ?1 returning *", Read, id.Value, Now).Single();
    }

    public PlayerId? Find(IEnumerable<string> logins) =>
        logins.SelectMany(login =>
            database.Query("select account from logins where hash = ?1", row => (PlayerId?)row.GetInt64(0), SecretHash.Of(login))).FirstOrDefault();

    /// <summary>Leaves a login alone that leads to an account already.</summary>
    public void Link(IEnumerable<string> logins, PlayerId id)
    {
        foreach (string login in logins) database.Execute("insert or ignore into logins values (?1, ?2)", SecretHash.Of(login), id.Value);
    }

    /// <summary>One login leads to this account from now on; the others of its old account stay there.</summary>
    public void Redirect(string login, PlayerId id) =>
        database.Execute("update logins set account = ?2 where hash = ?1", SecretHash.Of(login), id.Value);

    public Account Get(PlayerId id) => database.Query("select * from accounts where id = ?1", Read, id.Value).Single();

    /// <summary>All that led to one account leads to the other, whose player is here now.</summary>
    public void Move(PlayerId from, PlayerId to)
    {
        database.Execute("update logins set account = ?2 where account = ?1", from.Value, to.Value);
        database.Execute("update accounts set seen = ?2 where id = ?1", to.Value, Now);
        Moved?.Invoke(from, to);
    }

    PlayerId Register() =>
        database.Query("insert into accounts (registered) values (?1) returning id", row => (PlayerId)row.GetInt64(0), Now).Single();

    long Now => time.GetUtcNow().ToUnixTimeSeconds();

    static Account Read(SqliteDataReader row) => new(row.GetInt64(0), row.GetInt64(1), row.GetInt32(2), row.GetInt64(3));
}

/// <param name="Registered">In seconds since 1970, as the last visit.</param>
public sealed record Account(PlayerId Id, long Registered, int Visits, long Seen);
