/*
 * Grades a message from Debug up to Exception, with Undefined as the default value.
 */
namespace Quillfen.Stratum.Logging;

public enum LogLevel
{
    Undefined,
    Debug,
    Info,
    Warning,
    Error,
    Exception,
}
