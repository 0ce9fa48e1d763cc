/*
 * Checks that a log file drops old lines to stay small and that writing survives the loss of its
 * folder.
 */
using Game;
using Quillfen.Stratum.Logging;

namespace Tests;

public class LogFileTests
{
    [Fact]
    public void The_log_keeps_its_newest_lines_within_its_limit_and_outlives_its_folder()
    {
        var folder = Directory.CreateTempSubdirectory("log");
        string path = Path.Combine(folder.FullName, "game.log");
        var log = new LogFile(path, limit: 1000);
        for (int line = 0; line < 500; line++) log.Write($"line {line}", "", ConsoleLineKind.Log);

        // The 500 lines far exceed the limit, and all files together may hold about twice its 1000
        // bytes.
        Assert.InRange(folder.GetFiles().Sum(file => file.Length), 1000, 2100);
        Assert.EndsWith("line 499", File.ReadLines(path).Last());

        folder.Delete(recursive: true);
        Assert.Null(Record.Exception(() => log.Write("lost", "", ConsoleLineKind.Error)));
    }
}
