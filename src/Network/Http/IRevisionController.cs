using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Http;

public readonly record struct RevisionInfo(string Path, int Version, long Size);

/// <summary>The versions of the static host's files.</summary>
public interface IRevisionController
{
    int GlobalRevision { get; }
    int ReloadRevision { get; }

    event Action? ReloadRevisionChanged;

    bool TryGetRevision(string resourceName, out RevisionInfo revision);

    /// <summary>All who ask during an update share it. One that fails changes nothing.</summary>
    MarloTask Update();
}
