/*
 * Builds a Log from its arguments unchanged, with false put first.
 */
namespace Quillfen.Stratum.Logging;

public class DefaultLogResponsible : ILogResponsible
{
    public Log Log(string tag, LogLevel logLevel, string message) => new(false, tag, logLevel, message);
}
