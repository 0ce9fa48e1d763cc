using System.Buffers.Binary;

namespace Server.Host;

/// <summary>
/// What a killed server has left of SQLite's write-ahead log ("-wal"): the newest turns, until they are moved into the database.
/// SQLite reads it up to the first damage, tells nobody of what follows, and writes over it. So this has to be asked first.
/// </summary>
sealed class Journal
{
    /// <summary>What its name has behind that of the database.</summary>
    public const string Ending = "-wal";

    const int headerSize = 32, pageHeaderSize = 24;

    readonly string file, indexFile;
    readonly byte[] log;
    /// <summary>Counts of pages, each up to the end of a turn: those written, those that can be read, and those moved into the database.</summary>
    readonly int written, whole, moved;

    public Journal(string database)
    {
        file = database + Ending;
        indexFile = database + "-shm";
        log = File.Exists(file) ? File.ReadAllBytes(file) : [];
        if (log.Length > headerSize) (written, whole) = HasWholeHeader ? CountPages() : (1, 0);
        // The index outlives a killed server. It knows of pages that were cut off.
        if (File.Exists(indexFile) && ReadIndex(File.ReadAllBytes(indexFile)) is var (all, old)) (written, moved) = (Math.Max(written, all), old);
    }

    public bool IsDamaged => whole < written;

    /// <summary>Whether turns are lost, since they are not in the database either.</summary>
    public bool HasLostTurns => IsDamaged && moved < written;

    public bool HasReadableTurns => whole > 0;

    /// <summary>Leaves only what can be read and is newer than the database.</summary>
    public void CutDamage()
    {
        if (whole <= moved) File.Delete(file);
        else
        {
            using var cut = File.OpenWrite(file);
            cut.SetLength(headerSize + (long)whole * (pageHeaderSize + PageSize));
        }
        File.Delete(indexFile); // SQLite makes it anew.
    }

    int PageSize => (int)Number(log, 8);

    bool HasWholeHeader => (Number(log, 0) | 1) == 0x377f0683 && AddTo((0, 0), log.AsSpan(0, 24)) == (Number(log, 24), Number(log, 28));

    (int Written, int Whole) CountPages()
    {
        int written = 0, whole = 0, brokenTurns = 0, size = pageHeaderSize + PageSize;
        bool isWhole = true;
        var sum = (Number(log, 24), Number(log, 28));
        for (int page = 1; headerSize + (long)page * size <= log.Length; page++)
        {
            var data = log.AsSpan(headerSize + (page - 1) * size, size);
            bool endsTurn = Number(data, 4) != 0;
            sum = AddTo(AddTo(sum, data[..8]), data[pageHeaderSize..]);
            isWhole &= sum == (Number(data, 16), Number(data, 20));
            bool isOlder = !data[8..16].SequenceEqual(log.AsSpan(16, 8)); // Left over from before the log began anew.
            if (isOlder || !endsTurn) continue;
            if (isWhole) whole = page;
            else brokenTurns++;
            // A single turn at the end that is not whole was being written when the server was killed or the power failed.
            if (brokenTurns != 1) written = page;
        }
        return (written, whole);
    }

    /// <summary>Null when it says nothing about this log.</summary>
    (int Written, int Moved)? ReadIndex(ReadOnlySpan<byte> index)
    {
        const int version = 3007000, size = 48;
        // It begins with the same twice, unless the server was killed while it wrote there.
        if (index.Length < 3 * size || BitConverter.ToInt32(index) != version || !index[..size].SequenceEqual(index[size..(2 * size)])) return null;
        if (log.Length > headerSize && HasWholeHeader && !index[32..40].SequenceEqual(log.AsSpan(16, 8))) return null;
        return (BitConverter.ToInt32(index[16..]), BitConverter.ToInt32(index[96..]));
    }

    /// <summary>The log's checksum, which runs on from page to page.</summary>
    (uint, uint) AddTo((uint First, uint Second) sum, ReadOnlySpan<byte> data)
    {
        bool isBigEndian = (log[3] & 1) != 0;
        for (int at = 0; at < data.Length; at += 8)
        {
            sum.First += Word(data[at..]) + sum.Second;
            sum.Second += Word(data[(at + 4)..]) + sum.First;
        }
        return sum;

        uint Word(ReadOnlySpan<byte> word) => isBigEndian ? BinaryPrimitives.ReadUInt32BigEndian(word) : BinaryPrimitives.ReadUInt32LittleEndian(word);
    }

    static uint Number(ReadOnlySpan<byte> data, int at) => BinaryPrimitives.ReadUInt32BigEndian(data[at..]);
}
