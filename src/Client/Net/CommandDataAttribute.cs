namespace Halden.Net;

/// <summary>Makes a record a command: its name on the wire and, where the client sends it, the back that it goes to.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CommandDataAttribute(BackEnum back, string name) : Attribute
{
    public CommandDataAttribute(string name) : this(BackEnum.Unknown, name) { }

    public BackEnum Back { get; } = back;
    public string Name { get; } = name;
}
