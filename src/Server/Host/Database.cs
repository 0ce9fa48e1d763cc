using Engine;
using Microsoft.Data.Sqlite;
using Quillfen.Stratum.Logging;

namespace Server.Host;

/// <summary>What players own, in one file. All that a turn changes is written together, before anybody hears of it.</summary>
public sealed class Database : IDisposable
{
    const string fileName = "server.db";
    const int denied = 3, readOnly = 8, inputOutput = 10, full = 13, unopened = 14;

    /// <summary>The database is one file, and while it is open it has others with the same name and a further ending.</summary>
    public static readonly string[] Endings = ["", Journal.Ending, "-shm", "-journal"];

    readonly string file;
    readonly SqliteConnection connection;
    readonly HashSet<string> prepared = [];
    SqliteTransaction? transaction;

    /// <exception cref="BlockedFileException">Here as in all its methods: the disk is full, or does not let the file be read or written.</exception>
    public Database(ServerFolder folder, Turns turns)
    {
        file = FileIn(folder.Path);
        Use(new DatabaseDamage(file).Remove);
        connection = Use(() => Open(file, SqliteOpenMode.ReadWriteCreate));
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
    /// <exception cref="BlockedFileException">Also when this version of the game does not know what to do with the tables.</exception>
    public void Prepare(string feature, params string[] steps)
    {
        // Two features of one name would share a count, and the steps of the second would be skipped.
        if (!prepared.Add(feature)) throw new InvalidOperationException($"Two features call their tables '{feature}'");
        int done = Query("select done from steps where feature = ?1", row => row.GetInt32(0), feature).FirstOrDefault();
        if (done > steps.Length) throw Unfit(new InvalidDataException("A newer version of the game has written it."));
        for (; done < steps.Length; done++)
        {
            using var step = Use(connection.BeginTransaction);
            try
            {
                Execute(steps[done]);
            }
            catch (SqliteException error)
            {
                throw Unfit(error);
            }
            Execute("insert or replace into steps values (?1, ?2)", feature, done + 1);
            Use(step.Commit);
        }

        BlockedFileException Unfit(Exception cause) => new(file, isWritten: false, cause) { IsUnfit = true };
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

    /// <summary>Leaves out each row that can't be read, so that it keeps nobody from playing. It stays stored.</summary>
    public List<T> QueryIntact<T>(string statement, Func<SqliteDataReader, T> read, params object?[] values)
    {
        var rows = Query<T[]>(statement, row =>
        {
            try
            {
                return [read(row)];
            }
            catch (Exception failure)
            {
                EngineConsole.LogWarning($"A row is left out by '{statement}': {failure.Message}");
                return [];
            }
        }, values);
        return [.. rows.SelectMany(row => row)];
    }

    public void Dispose() => connection.Dispose();

    /// <summary>For another process that wonders why the server fails: the file that can't be written, null when all can.</summary>
    public static BlockedFileException? FindObstacle(string folder)
    {
        string file = FileIn(folder);
        return Endings.Where(ending => ending == "" || Path.Exists(file + ending))
            .Select(ending => PlayerFolder.FindObstacle(file + ending, isWritten: true))
            .FirstOrDefault(obstacle => obstacle != null);
    }

    public static string FileIn(string folder) => Path.Combine(folder, fileName);

    internal static SqliteConnection Open(string file, SqliteOpenMode mode)
    {
        var opened = new SqliteConnection($"{new SqliteConnectionStringBuilder { DataSource = file, Mode = mode, Pooling = false }}");
        opened.Open();
        return opened;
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
        catch (Exception error) when (error is IOException or UnauthorizedAccessException
            or SqliteException { SqliteErrorCode: denied or readOnly or inputOutput or full or unopened })
        {
            throw FindObstacle(Path.GetDirectoryName(file)!) ?? new(file, isWritten: true, error);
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
