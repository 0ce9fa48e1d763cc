/*
 * Answers which log level a tag has, and whether one is set.
 */
namespace Quillfen.Stratum.Logging;

public interface ILogLevelsProvider
{
    LogLevel GetLogLevel(string tag);
    bool HasLogLevel(string tag);
}
