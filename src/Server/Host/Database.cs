using Microsoft.Data.Sqlite;
using Quillfen.Stratum.Logging;

namespace Server.Host;

/// <summary>What players own, in one file. All that a turn changes is written together, before anybody hears of it.</summary>
public sealed class Database : IDisposable
{
    /// <summary>A file beside the database. It names the damaged one that was set aside, until the player has been told.</summary>
    public const string DamageNote = "damage.txt";

    const int corrupt = 11, notADatabase = 26;

    readonly SqliteConnection connection;
    readonly HashSet<string> prepared = [];
    SqliteTransaction? transaction;

    public Database(ServerFolder folder, Turns turns, TimeProvider time)
    {
        string file = Path.Combine(folder.Path, "server.db");
        if (File.Exists(file) && IsDamaged(file)) SetAside(file, time.GetUtcNow());
        connection = Open(file, SqliteOpenMode.ReadWriteCreate);
        Execute("pragma journal_mode = wal");
        Execute("create table if not exists steps (feature text primary key, done integer not null)");
        turns.Began += () => transaction = connection.BeginTransaction(deferred: true);
        turns.Succeeded += () => End(transaction => transaction.Commit());
        turns.Failed += () => End(transaction => transaction.Rollback());
    }

    /// <summary>
    /// Makes a feature's tables and brings those of older versions up to date; it is called from the feature's constructor.
    /// Steps are counted for each feature apart and run once, so they are only ever added at the end.
    /// </summary>
    public void Prepare(string feature, params string[] steps)
    {
        // Two features of one name would share a count, and the steps of the second would be skipped.
        if (!prepared.Add(feature)) throw new InvalidOperationException($"Two features call their tables '{feature}'");
        int done = Query("select done from steps where feature = ?1", row => row.GetInt32(0), feature).FirstOrDefault();
        for (; done < steps.Length; done++)
        {
            using var step = connection.BeginTransaction();
            Execute(steps[done]);
            Execute("insert or replace into steps values (?1, ?2)", feature, done + 1);
            step.Commit();
        }
    }

    /// <summary>Runs a statement, with "?1", "?2" and so on for the values; gives the number of rows that it changed.</summary>
    public int Execute(string statement, params object?[] values)
    {
        using var command = Command(statement, values);
        return command.ExecuteNonQuery();
    }

    public List<T> Query<T>(string statement, Func<SqliteDataReader, T> read, params object?[] values)
    {
        using var command = Command(statement, values);
        using var rows = command.ExecuteReader();
        var found = new List<T>();
        while (rows.Read()) found.Add(read(rows));
        return found;
    }

    public void Dispose() => connection.Dispose();

    static SqliteConnection Open(string file, SqliteOpenMode mode)
    {
        var opened = new SqliteConnection($"{new SqliteConnectionStringBuilder { DataSource = file, Mode = mode, Pooling = false }}");
        opened.Open();
        return opened;
    }

    /// <summary>It only reads, so that a damaged file stays as it was found.</summary>
    static bool IsDamaged(string file)
    {
        try
        {
            using var reading = Open(file, SqliteOpenMode.ReadOnly);
            using var check = new SqliteCommand("pragma quick_check(1)", reading);
            return check.ExecuteScalar() is not "ok";
        }
        catch (SqliteException error) when (error.SqliteErrorCode is corrupt or notADatabase)
        {
            return true;
        }
    }

    /// <summary>Somebody may yet rescue the players in it, for which he needs its journal too.</summary>
    static void SetAside(string file, DateTimeOffset now)
    {
        string aside = Path.ChangeExtension(file, $"damaged-{now:yyyyMMdd-HHmmss}.db");
        foreach (string ending in (string[])["-wal", "-shm", ""])
            if (File.Exists(file + ending)) File.Move(file + ending, aside + ending);
        File.WriteAllText(Path.Combine(Path.GetDirectoryName(file)!, DamageNote), aside);
        EngineConsole.LogError($"The database {file} is damaged. It is kept as {aside}, and the server begins with a new one.");
    }

    SqliteCommand Command(string statement, object?[] values)
    {
        var command = connection.CreateCommand();
        command.CommandText = statement;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i] ?? DBNull.Value);
        return command;
    }

    void End(Action<SqliteTransaction> end)
    {
        if (transaction is not { } ended) return;
        transaction = null;
        using (ended) end(ended);
    }
}
