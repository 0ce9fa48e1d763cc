using Engine;
using Microsoft.Data.Sqlite;

namespace Server.Host;

/// <summary>What players own, in one file. All that a turn changes is written together, before anybody hears of it.</summary>
public sealed class Database : IDisposable
{
    /// <summary>A file beside the database. It names the damaged one that was set aside, until the player has been told.</summary>
    public const string DamageNote = "damage.txt";

    const string fileName = "server.db";
    const int denied = 3, readOnly = 8, inputOutput = 10, corrupt = 11, full = 13, unopened = 14, notADatabase = 26;

    static readonly string[] companions = ["-wal", "-shm", "-journal"];

    readonly string file;
    readonly SqliteConnection connection;
    readonly HashSet<string> prepared = [];
    SqliteTransaction? transaction;

    /// <exception cref="BlockedFileException">Here as in all its methods: the disk is full, or does not let the file be read or written.</exception>
    public Database(ServerFolder folder, Turns turns)
    {
        file = Path.Combine(folder.Path, fileName);
        if (companions.Append("").Any(ending => File.Exists(file + ending)) && Use(IsDamaged)) SetAside();
        connection = Use(() => Open(SqliteOpenMode.ReadWriteCreate));
        try
        {
            Execute("pragma journal_mode = wal");
            Execute("create table if not exists steps (feature text primary key, done integer not null)");
        }
        catch
        {
            connection.Dispose();
            if (new FileInfo(file) is { Exists: true, Length: 0 }) File.Delete(file); // The next start would take it for a damaged one.
            throw;
        }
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
            using var step = Use(connection.BeginTransaction);
            Execute(steps[done]);
            Execute("insert or replace into steps values (?1, ?2)", feature, done + 1);
            Use(step.Commit);
        }
    }

    /// <summary>Runs a statement, with "?1", "?2" and so on for the values; gives the number of rows that it changed.</summary>
    public int Execute(string statement, params object?[] values)
    {
        using var command = Command(statement, values);
        return Use(command.ExecuteNonQuery);
    }

    public List<T> Query<T>(string statement, Func<SqliteDataReader, T> read, params object?[] values)
    {
        using var command = Command(statement, values);
        return Use(() =>
        {
            using var rows = command.ExecuteReader();
            var found = new List<T>();
            while (rows.Read()) found.Add(read(rows));
            return found;
        });
    }

    public void Dispose() => connection.Dispose();

    /// <summary>For another process that wonders why the server fails: tries whether it can save. Null when it can.</summary>
    public static BlockedFileException? FindObstacle(string folder)
    {
        const string probe = "probe";
        string file = Path.Combine(folder, fileName);
        try
        {
            var files = new PlayerFolder(folder);
            files.Write(probe, new byte[1 << 16]);
            files.Delete(probe);
            if (File.Exists(file)) File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete).Dispose();
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return new(file, isWritten: true, error.GetBaseException());
        }
    }

    SqliteConnection Open(SqliteOpenMode mode)
    {
        var opened = new SqliteConnection($"{new SqliteConnectionStringBuilder { DataSource = file, Mode = mode, Pooling = false }}");
        opened.Open();
        return opened;
    }

    /// <summary>
    /// Only reads, so that a damaged file stays as it was found; but a write that was cut has to be undone first.
    /// A healthy one is never empty, and never missing while its journal is there.
    /// </summary>
    bool IsDamaged()
    {
        if (!File.Exists(file) || new FileInfo(file).Length == 0) return true;
        try
        {
            using var reading = Open(File.Exists(file + "-journal") ? SqliteOpenMode.ReadWrite : SqliteOpenMode.ReadOnly);
            using var check = new SqliteCommand("pragma quick_check(1)", reading);
            return check.ExecuteScalar() is not "ok";
        }
        catch (SqliteException error) when (error.SqliteErrorCode is corrupt or notADatabase)
        {
            return true;
        }
    }

    /// <summary>Keeps the damaged file and its journal, since somebody may yet rescue the players in them.</summary>
    void SetAside()
    {
        string note = Path.Combine(Path.GetDirectoryName(file)!, DamageNote);
        DamagedFile.SetAside(file, "the server begins with a new one", note, companions);
    }

    void Use(Action access) => Use(() =>
    {
        access();
        return true;
    });

    T Use<T>(Func<T> access)
    {
        try
        {
            return access();
        }
        catch (SqliteException error) when (error.SqliteErrorCode is denied or readOnly or inputOutput or full or unopened)
        {
            throw new BlockedFileException(file, isWritten: true, error);
        }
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
        using (ended) Use(() => end(ended));
    }
}
