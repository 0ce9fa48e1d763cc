using System.Security.Cryptography;
using Quillfen.Kinlay.Common;
using Server.Host;

namespace Server.Accounts;

/// <summary>
/// Stands in for the accounts of other companies. An account is nothing but its key; the key buys a code, and a code a token.
/// Of keys and tokens only the hashes are kept.
/// </summary>
public sealed class PracticeAccounts
{
    public static readonly TimeSpan CodeLife = TimeSpan.FromSeconds(60);

    // Without the letters and digits that look alike.
    const string keyLetters = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";
    const int keyLength = 20, groupLength = 5, mostTokens = 20;

    readonly Database database;
    readonly Vouchers<long> codes;

    public PracticeAccounts(Database database, TimeProvider time)
    {
        this.database = database;
        codes = new(time, CodeLife);
        database.Prepare("practice_accounts",
            "create table practice_accounts (id integer primary key autoincrement, key_hash text not null unique)",
            """
            create table practice_tokens (
                id integer primary key autoincrement, hash text not null unique, account integer not null, provider integer not null)
            """);
    }

    /// <summary>Makes an account and gives its key, which nobody can learn again.</summary>
    public string Create()
    {
        string key = RandomNumberGenerator.GetString(keyLetters, keyLength);
        database.Execute("insert into practice_accounts (key_hash) values (?1)", SecretHash.Of(key));
        return string.Join('-', key.Chunk(groupLength).Select(group => new string(group)));
    }

    /// <summary>The account of a key, however it was typed; null for a wrong one.</summary>
    public long? Find(string? key)
    {
        string letters = string.Concat((key ?? "").Where(char.IsLetterOrDigit)).ToUpperInvariant();
        return FindId("select id from practice_accounts where key_hash = ?1", SecretHash.Of(letters));
    }

    public string IssueCode(long account) => codes.Issue(account);

    public long SpendCode(string code) =>
        codes.TrySpend(code, out long account) ? account : throw new Refusal("The code is wrong, spent or too old");

    /// <summary>An account's oldest tokens give way to the new ones.</summary>
    public string IssueToken(long account, ProviderType provider)
    {
        string token = RandomNumberGenerator.GetHexString(64, lowercase: true);
        database.Execute("insert into practice_tokens (hash, account, provider) values (?1, ?2, ?3)", SecretHash.Of(token), account, (int)provider);
        database.Execute("""
            delete from practice_tokens
            where id in (select id from practice_tokens where account = ?1 order by id desc limit -1 offset ?2)
            """, account, mostTokens);
        return token;
    }

    public long ReadToken(string token, ProviderType provider) =>
        FindId("select account from practice_tokens where hash = ?1 and provider = ?2", SecretHash.Of(token), (int)provider)
        ?? throw new Refusal("The token is not known");

    long? FindId(string query, params object[] values) => database.Query(query, row => (long?)row.GetInt64(0), values).FirstOrDefault();
}
