namespace Halden.Net.OlderCommands;

/// <summary>A command that carries its own name. Today's commands are records with a <see cref="CommandDataAttribute"/>.</summary>
public interface IQvCommand
{
    string commandName { get; }
    void SetCommandName(string name);
}

public interface IQvErrorCommand
{
    string? message { get; }
    int? code { get; }
    string? localizedMessageKey { get; }
}
