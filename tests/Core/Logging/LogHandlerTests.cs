/*
 * Tests where log records go and how they are kept: in a ring of files, in memory of limited size,
 * as lines of text that can be read back, and to the listeners of the console. The levels for tags
 * are also stored and restored.
 */
using Quillfen.Stratum.Logging;

namespace Tests;

public class LogHandlerTests
{
    /// <summary>
    /// Logging before Init throws. With three files and a message in each, message 3 returns to
    /// file 0 and replaces message 0, and a file begins with the header.
    /// </summary>
    [Fact]
    public void Files_form_a_ring()
    {
        var folder = Directory.CreateTempSubdirectory("logs");
        var log = new FileLogHandler(new(folder.FullName, "game", "Header", 30, 3));
        Assert.Throws<InvalidOperationException>(() => log.Log("Tag", LogLevel.Info, "too early"));
        log.Init();
        for (int i = 0; i < 4; i++) log.Log("Tag", LogLevel.Info, $"message {i}");
        Assert.Equal(3, log.GetLogFiles().Length);
        Assert.Contains("message 3", File.ReadAllText(log.GetFilePath(0)));
        Assert.DoesNotContain("message 0", File.ReadAllText(log.GetFilePath(0)));
        Assert.StartsWith("Header\n", File.ReadAllText(log.GetFilePath(1)));
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// A record counts 16 plus two for each character of tag and message: 3 + 9 = 12 characters
    /// make 40. Three would need 120 of the 100, so the oldest goes. The long record alone needs
    /// 222, and nothing is left.
    /// </summary>
    [Fact]
    public void Memory_keeps_the_latest()
    {
        var log = new MemoryLogHandler(100);
        for (int i = 0; i < 3; i++) log.Log("Tag", LogLevel.Info, $"message {i}");
        Assert.Equal(["message 1", "message 2"], log.LogRecords.Select(record => record.Message));
        Assert.Equal(2 * (16 + 2 * 12), log.CurrentSize);
        log.Log("Tag", LogLevel.Info, new('x', 100));
        Assert.Equal("", log.GetFullLogTxt());
    }

    /// <summary>
    /// Brackets inside the message are not taken for fields, and the message comes back with its
    /// line end.
    /// </summary>
    [Fact]
    public void A_record_can_be_read_back()
    {
        var record = new LogRecord(LogRecord.ToLogLine(new DateTime(2026, 3, 1, 12, 30, 15, DateTimeKind.Local), "Tag", LogLevel.Warning, "a [b] c"));
        Assert.Equal(("Tag", LogLevel.Warning, "a [b] c\n"), (record.Tag, record.Level, record.Message));
        Assert.StartsWith("Can't parse loud as LogLevel", Assert.Throws<FormatException>(() => new LogRecord("[1/2/2026] [Tag] [loud] text")).Message);
    }

    [Fact]
    public void Levels_survive_as_data()
    {
        var levels = new SerializableLogLevelsProvider();
        levels.SetLogLevel("Net", LogLevel.Error);
        var copy = new SerializableLogLevelsProvider();
        copy.SetData(levels.GetData());
        // A tag that was never set reads as Info.
        Assert.Equal((LogLevel.Error, LogLevel.Info), (copy.GetLogLevel("Net"), copy.GetLogLevel("Other")));
    }

    /// <summary>
    /// What Fail logs from within the event is not passed to the listeners, and its exception
    /// neither reaches the caller nor keeps Hear from its line.
    /// </summary>
    [Fact]
    public void A_listener_that_fails_or_speaks_stops_nobody()
    {
        var heard = new List<string>();
        void Fail(string text, string trace, ConsoleLineKind kind) { EngineConsole.Log("of its own"); throw new IOException(); }
        void Hear(string text, string trace, ConsoleLineKind kind) => heard.Add(text);
        EngineConsole.Received += Fail;
        EngineConsole.Received += Hear;
        EngineConsole.Log("line");
        EngineConsole.Received -= Fail;
        EngineConsole.Received -= Hear;
        Assert.Equal(["line"], heard);
    }
}
