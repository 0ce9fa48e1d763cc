/*
 * Holds recent log records in memory under a size budget. LogManager calls Log, which stamps the
 * message with the current thread's clock, appends it, tells the subscribers and then drops the
 * oldest records until the budget is met. Size is the estimate of each LogRecord, not measured
 * memory.
 */
using System.Text;
using Quillfen.Stratum.Utils;

namespace Quillfen.Stratum.Logging;

/// <summary>Keeps the latest messages, as many as a number of bytes allows.</summary>
public class MemoryLogHandler(int maxSize) : ILogHandler, ILogRecordsProvider
{
    public event Action<LogRecord>? OnLogReceived;

    public int CurrentSize { get; private set; }

    /// <summary>The oldest first.</summary>
    public LinkedList<LogRecord> LogRecords { get; set; } = [];
    IReadOnlyCollection<LogRecord> ILogRecordsProvider.LogRecords => LogRecords;

    public void Init() { }
    public void Uninit() { }

    public void Log(string tag, LogLevel logLevel, string message)
    {
        var record = new LogRecord(MainThread.Time.GetUtcNow().UtcDateTime, tag, logLevel, message);
        LogRecords.AddLast(record);
        OnLogReceived.Dispatch(record);
        CurrentSize += record.Size;
        // With a limit of 100 and records of 30 and 60, a new one of 32 makes 122; dropping the 30
        // leaves 92. A record bigger than the limit is dropped too, and the empty list ends the
        // loop.
        while (CurrentSize > maxSize && LogRecords.First is { } oldest)
        {
            CurrentSize -= oldest.Value.Size;
            LogRecords.RemoveFirst();
        }
    }

    public string GetFullLogTxt() => string.Concat(LogRecords.Select(static record => $"{record}\n"));
    public byte[] GetFullLog() => Encoding.UTF8.GetBytes(GetFullLogTxt());
}
