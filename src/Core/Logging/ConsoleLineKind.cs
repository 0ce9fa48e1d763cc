/*
 * Sorts console lines by kind; the order of members is no ranking.
 */
namespace Quillfen.Stratum.Logging;

public enum ConsoleLineKind
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}
