using System.Security.Cryptography;
using System.Text;
using Halden.Common;
using Server.Frame;

namespace Server.Accounts;

/// <summary>Who has ever signed in. Of the devices' ids only hashes are kept: whoever steals them cannot sign in with them.</summary>
public sealed class AccountStore
{
    readonly Database database;
    readonly TimeProvider time;

    public AccountStore(Database database, TimeProvider time)
    {
        (this.database, this.time) = (database, time);
        database.Prepare("accounts",
            "create table accounts (id integer primary key autoincrement, registered integer not null, visits integer not null default 0)",
            "insert into sqlite_sequence values ('accounts', 1000)", // The small numbers stand for opponents that are no players.
            "create table devices (hash text primary key, account integer not null references accounts (id))");
    }

    /// <summary>The account of any of the devices, the first that has one; else a new one. From now on all of them lead there.</summary>
    public Account Visit(IReadOnlyList<string> devices)
    {
        var hashes = devices.Select(device => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(device)))).ToList();
        long id = hashes.SelectMany(hash => database.Query("select account from devices where hash = ?1", row => row.GetInt64(0), hash)).FirstOrDefault();
        if (id == 0) id = database.Query("insert into accounts (registered) values (?1) returning id", row => row.GetInt64(0), time.GetUtcNow().ToUnixTimeSeconds()).Single();
        foreach (string hash in hashes) database.Execute("insert or ignore into devices values (?1, ?2)", hash, id);
        return database.Query("update accounts set visits = visits + 1 where id = ?1 returning registered, visits", row => new Account(id, row.GetInt64(0), row.GetInt32(1)), id).Single();
    }
}

/// <param name="Registered">In seconds since 1970.</param>
public sealed record Account(PlayerId Id, long Registered, int Visits);
