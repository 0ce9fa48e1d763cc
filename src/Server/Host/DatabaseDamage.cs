using Engine;
using Microsoft.Data.Sqlite;
using Quillfen.Stratum.Logging;

namespace Server.Host;

/// <summary>
/// Looks for damage before the database is opened, which would write over it. What is damaged is kept under a new name,
/// since somebody may yet rescue the players in it.
/// </summary>
/// <param name="file">The database. Its other files have the same name with a further ending.</param>
sealed class DatabaseDamage(string file)
{
    /// <summary>A file beside the database. Each line names what was kept, until the player has been told.</summary>
    public const string Note = "damage.txt";

    const int corrupt = 11, notADatabase = 26, pageSize = 4096;

    string Folder => Path.GetDirectoryName(file)!;

    /// <summary>Where damage was kept, and whether it has only cost the newest turns.</summary>
    public static IEnumerable<(string File, bool IsNewestPart)> ReadNote(string serverFolder)
    {
        string note = Path.Combine(serverFolder, Note);
        if (!File.Exists(note)) yield break;
        foreach (string damaged in File.ReadAllLines(note))
        {
            string database = damaged.EndsWith(Journal.Ending) ? damaged[..^Journal.Ending.Length] : damaged;
            // A journal can be missing, and a server that was killed may not have come to keep anything.
            if (File.Exists(damaged)) yield return (damaged, damaged != database && File.Exists(database));
            else if (File.Exists(database)) yield return (database, IsNewestPart: true);
        }
    }

    /// <summary>Leaves only what can be used.</summary>
    public void Remove()
    {
        if (!HasContent(""))
        {
            KeepEmpty();
            return;
        }
        var journal = new Journal(file);
        // On the first day all is in the journal, and the database has one page without a table.
        bool isAllLost = journal is { HasLostTurns: true, HasReadableTurns: false } && new FileInfo(file).Length <= pageSize;
        if (journal.HasLostTurns && !isAllLost) Keep(Journal.Ending, isUsable: true);
        if (journal.IsDamaged && !isAllLost) journal.CutDamage();
        if (isAllLost || IsDamaged()) Keep("", isUsable: false);
    }

    /// <summary>A kill at the very first start leaves an empty database too, but nobody has lost anything before a game has visited the server.</summary>
    void KeepEmpty()
    {
        bool hadVisitors = File.Exists(Path.Combine(Folder, ServerFolder.KeyFile));
        if (!File.Exists(file) && HasContent(Journal.Ending)) Keep(Journal.Ending, isUsable: false);
        else if (File.Exists(file) && (HasContent(Journal.Ending) || hadVisitors)) Keep("", isUsable: false);
    }

    /// <summary>Only reads, so that a damaged file stays as it was found; but a write that was cut has to be undone first.</summary>
    bool IsDamaged()
    {
        var mode = File.Exists(file + "-journal") ? SqliteOpenMode.ReadWrite : SqliteOpenMode.ReadOnly;
        try
        {
            using var reading = Database.Open(file, mode);
            return Read("pragma quick_check(1)") is not "ok"
                || Read("select 1 from sqlite_master where name = 'steps'") != null
                && Read("select 1 from steps where typeof(done) <> 'integer' or done < 1") != null;

            object? Read(string question)
            {
                using var command = new SqliteCommand(question, reading);
                return command.ExecuteScalar();
            }
        }
        catch (SqliteException error) when (error.SqliteErrorCode is corrupt or notADatabase)
        {
            return true;
        }
    }

    /// <param name="damaged">The ending of the file that is damaged.</param>
    /// <param name="isUsable">Whether the server goes on with a part of it.</param>
    void Keep(string damaged, bool isUsable)
    {
        string kept = DamagedFile.NewName(file);
        string[] endings = [.. Database.Endings.Where(ending => File.Exists(file + ending))];
        File.AppendAllText(Path.Combine(Folder, Note), $"{kept}{damaged}\n");
        if (isUsable) Copy(kept, endings);
        else
        {
            foreach (string ending in endings) File.Move(file + ending, kept + ending);
            File.Delete(Path.Combine(Folder, ServerFolder.KeyFile)); // Nobody has visited the new one yet.
        }
        EngineConsole.LogError($"{file}{damaged} is damaged and is kept as {kept}{damaged}");
    }

    /// <summary>Where there is no room for all, nothing stays: each start would leave more.</summary>
    void Copy(string kept, string[] endings)
    {
        try
        {
            foreach (string ending in endings) File.Copy(file + ending, kept + ending);
        }
        catch (IOException)
        {
            foreach (string ending in endings) File.Delete(kept + ending);
            throw;
        }
    }

    bool HasContent(string ending) => new FileInfo(file + ending) is { Exists: true, Length: > 0 };
}
