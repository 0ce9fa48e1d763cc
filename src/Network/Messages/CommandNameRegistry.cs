/*
 * Maps command names to hashed ids and back. A hash cannot be reversed, so GetCommandId remembers
 * each name it hashes, and GetMessageName finds only names that went through it or Register
 * before.
 */
using Quillfen.Network.Packages;

namespace Quillfen.Network.Messages;

/// <summary>The names behind the command ids, and which of them belong to system packages.</summary>
public sealed class CommandNameRegistry
{
    readonly Dictionary<uint, string> hashToName = [];
    readonly HashSet<string> systemCommands = [];

    public uint GetCommandId(string name)
    {
        uint id = JenkinsOneAtTimeCalculator.GetHashCode(name);
        hashToName[id] = name;
        return id;
    }

    public string GetMessageName(uint commandId) =>
        hashToName.GetValueOrDefault(commandId) ?? throw new MessageNotRegisteredException($"Command name not registered for hash '{commandId}'");

    public void Register(string name, bool isSystem)
    {
        GetCommandId(name);
        // The last registration decides: registering a system name again with isSystem false takes
        // the mark away.
        if (isSystem) systemCommands.Add(name);
        else systemCommands.Remove(name);
    }

    public bool IsSystemCommand(string name) => systemCommands.Contains(name);
}
