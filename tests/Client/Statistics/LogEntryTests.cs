/*
 * Checks how a log entry finds and replaces its pairs, and how a long log is shortened without
 * splitting a character.
 */
using System.Text;
using Halden.RemoteLog;

namespace Tests;

public class LogEntryTests
{
    [Fact]
    public void A_key_names_its_first_pair_in_any_case()
    {
        var entry = new LogEntry("text", new KeyValuePair<string, string>[] { new("UID", "1"), new("uid", "2") });
        // Must keep the old values, so changing an entry may not reach a copy taken earlier.
        var before = entry;
        // Replaces the first match only and keeps its spelling, while an unknown key is added at
        // the end.
        entry["Uid"] = "3";
        entry["title"] = "log";
        Assert.Equal("UID=3 uid=2 title=log", string.Join(' ', entry.Select(pair => $"{pair.Key}={pair.Value}")));
        Assert.Equal(("1", null), (before["uid"], before["title"]));
    }

    [Theory]
    [InlineData(7, "aя😀"), InlineData(6, "aя"), InlineData(2, "a")]
    public void A_log_is_cut_between_characters(int limit, string kept)
    {
        // The characters take 1, 2 and 4 bytes in UTF-8, 7 in all. A limit of 6 leaves 3 bytes,
        // and a limit of 2 leaves 1, because half of the second character may not remain.
        byte[] bytes = StringLengthLimiter.GetBytes(Encoding.UTF8, "aя😀", limit, out bool wasTrimmed);
        Assert.Equal((kept, limit < 7), (Encoding.UTF8.GetString(bytes), wasTrimmed));
    }
}
