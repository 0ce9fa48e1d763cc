/*
 * Offers the log records kept so far and announces new ones.
 */
namespace Quillfen.Stratum.Logging;

public interface ILogRecordsProvider
{
    IReadOnlyCollection<LogRecord> LogRecords { get; }
    event Action<LogRecord> OnLogReceived;
}
