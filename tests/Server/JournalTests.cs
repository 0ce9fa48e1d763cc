/*
 * Builds the files that a killed server leaves, damages the journal in one way per case and counts
 * the turns that can still be read. LeaveJournal makes the files and CountTurns opens the
 * database, which is when the recovery takes place. The text of each case also steers the test,
 * which looks for words in it, so rewording a case can change what it does.
 */
using Server.Host;

namespace Tests;

/// <summary>A killed server leaves its newest turns in the database's journal. Whatever becomes of it, what can be read goes on and the rest is kept.</summary>
public sealed class JournalTests : IDisposable
{
    /// <summary>
    /// A frame in SQLite's write-ahead log is a header of 24 bytes and one page.
    /// </summary>
    const int turns = 50, pageSize = 24 + 4096;

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("journal");

    string FilePath => Database.FileIn(folder.FullName);
    string JournalPath => FilePath + Journal.Ending;

    public void Dispose() => folder.Delete(recursive: true);

    [Theory]
    [InlineData("it is whole", turns)]
    [InlineData("it is whole without its index", turns)]
    [InlineData("it has begun anew over older turns", turns)]
    [InlineData("its last turn was being written", turns)]
    [InlineData("its middle is overwritten", 1)]
    [InlineData("its middle is overwritten, without its index", 1)]
    [InlineData("its head is overwritten", 0)]
    [InlineData("it is cut short", 1)]
    [InlineData("it is gone", 0)]
    [InlineData("its middle is overwritten, but all is in the database", turns)]
    public void Only_what_a_damaged_journal_held_is_lost_and_its_remains_are_kept(string damage, int least)
    {
        // After 45 turns have been moved, the last five are written over the beginning of the log,
        // and older frames remain behind them.
        byte[] log = LeaveJournal(moved: damage.Contains("in the database") ? turns : damage.Contains("anew") ? turns - 5 : 0);
        if (damage.Contains("without")) File.Delete(FilePath + "-shm");
        if (damage.Contains("being written")) log = [.. log, .. new byte[pageSize], .. log.AsSpan(^pageSize..)]; // Of two pages one has arrived.
        // Frames before the overwritten bytes can still be read, those after them cannot, so some
        // turns but not all survive.
        if (damage.Contains("middle")) Array.Fill(log, (byte)0xAB, log.Length / 2, 100);
        if (damage.Contains("head")) Array.Fill(log, (byte)0xAB, 0, 100);
        if (damage.Contains("short")) log = log[..(log.Length / 2)];
        File.WriteAllBytes(JournalPath, log);
        if (damage.Contains("gone")) File.Delete(JournalPath);

        int left = CountTurns();
        // A least of 1 stands for a partial loss, anything from 1 to 49 turns; 0 and 50 are exact.
        Assert.InRange(left, least, least == 1 ? turns - 1 : least);
        var notes = DatabaseDamage.ReadNote(folder.FullName);
        Assert.Equal(left < turns, notes.Any());
        if (left == turns) return;
        var (kept, isNewestPart) = notes.Single();
        Assert.Equal(left > 0, isNewestPart);
        // When nothing could be read, the database itself was set aside and its journal lies
        // beside it; otherwise the kept file is the journal. Either way its bytes must be
        // unchanged.
        if (!damage.Contains("gone")) Assert.Equal(log, File.ReadAllBytes(isNewestPart ? kept : kept + Journal.Ending));
        // Opening again must neither lose more nor bring anything back.
        Assert.Equal(left, CountTurns());
        Assert.Single(notes);
    }

    /// <summary>Leaves the files as a kill after some turns does, and gives the journal's content.</summary>
    /// <param name="moved">So many turns are also in the database.</param>
    byte[] LeaveJournal(int moved)
    {
        var killed = Directory.CreateDirectory(Path.Combine(folder.FullName, "killed"));
        using (var database = Open())
        {
            for (int turn = 1; turn <= turns; turn++)
            {
                database.Execute("insert into turns values (zeroblob(3000))");
                if (turn == moved) database.Query("pragma wal_checkpoint", row => row.GetInt32(0));
            }
            // Copied while the database is open, because SQLite empties and removes its log when
            // the last connection closes.
            foreach (string ending in Database.Endings)
                if (File.Exists(FilePath + ending)) File.Copy(FilePath + ending, Path.Combine(killed.FullName, $"killed{ending}"));
        }
        foreach (var file in killed.GetFiles()) file.MoveTo(FilePath + file.Name["killed".Length..], overwrite: true);
        return File.ReadAllBytes(JournalPath);
    }

    int CountTurns()
    {
        using var database = Open();
        return database.Query("select count(*) from turns", row => row.GetInt32(0))[0];
    }

    Database Open()
    {
        var database = new Database(new(folder.FullName), new());
        // The step runs only where it has not been done yet, so a database begun anew has an empty
        // table and counts 0.
        database.Prepare("test", "create table turns (text blob)");
        return database;
    }
}
