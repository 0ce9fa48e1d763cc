/*
 * Gives commands a name that is set on construction and that SetCommandName can replace later; the
 * two error commands pass fixed names and otherwise have the same members.
 */
namespace Halden.Net.OlderCommands;

public class QvBaseCommand(string name = "") : IQvCommand
{
    public string commandName { get; private set; } = name;
    public void SetCommandName(string name) => commandName = name;
}

public sealed class QvCommonErrorCommand() : QvBaseCommand("xclient.common_error"), IQvErrorCommand
{
    public string? message { get; set; }
    /// <summary>
    /// Null keeps a missing code distinct from a code of 0.
    /// </summary>
    public int? code { get; set; }
    public string? localizedMessageKey { get; set; }
    public string? type { get; set; }
}

public sealed class QvFatalErrorCommand() : QvBaseCommand("xclient.fatal_error"), IQvErrorCommand
{
    public string? message { get; set; }
    public int? code { get; set; }
    public string? localizedMessageKey { get; set; }
    public string? type { get; set; }
}
