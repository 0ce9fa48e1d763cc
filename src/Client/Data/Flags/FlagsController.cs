/*
 * Holds the player's flags by section and key in a local table that the server fills. Reads are
 * answered from that table alone, so until the first sync a flag is missing unless SetFlag has put
 * it there. SetFlag changes the table first and then tells the server, without waiting for an
 * answer.
 */
using Engine;
using Halden.Net;
using Quillfen.Stratum.Events;

namespace Halden.Data.Flags;

/// <summary>What the server remembers of the player in yes and no, such as the steps of the tutorial.</summary>
public sealed class FlagsController : IDefaultBindGlobal, IInitializable, IDisposable
{
    const string tutorialSection = "tutorial";

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    Dictionary<string, Dictionary<string, bool>> flags = [];

    public sealed class OnFlagsSync;

    public void Initialize() => commandServer.RegisterHandler<OnSyncFlagsCommand>(OnSyncFlagsCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncFlagsCommand>(OnSyncFlagsCommand);

    /// <summary>
    /// True also for a flag that was set to false; only GetFlagValue tells the two apart.
    /// </summary>
    public bool HasFlag(string section, string flagKey) => GetFlagValue(section, flagKey) is not null;
    public bool HasTutorialFlag(string tutorialFlagKey) => HasFlag(tutorialSection, tutorialFlagKey);

    /// <summary>Null for a flag that was never set.</summary>
    public bool? GetFlagValue(string section, string flagKey) =>
        flags.TryGetValue(section, out var keys) && keys.TryGetValue(flagKey, out bool value) ? value : null;

    public void SetFlag(string flagKey, bool value, string section)
    {
        if (!flags.TryGetValue(section, out var keys))
        {
            keys = [];
            flags.Add(section, keys);
        }
        keys[flagKey] = value;
        SenFlag(flagKey, value, section);
    }

    /// <summary>
    /// Leaves the local table as it is; SetFlag is what changes both.
    /// </summary>
    public void SenFlag(string flagKey, bool value, string section) =>
        commandServer.SendCommandAndForget(new SaveFlagCommand { ident = flagKey, section = section, value = value });

    void OnSyncFlagsCommand(OnSyncFlagsCommand command)
    {
        // Replaces the whole table before the event, so listeners already read the new flags.
        flags = command.data;
        eventDispatcher.Trigger<OnFlagsSync>();
    }
}
