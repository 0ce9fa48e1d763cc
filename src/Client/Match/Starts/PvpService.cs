using Engine;
using Halden.Match.Commands;
using Halden.Net;

namespace Halden.Match.Starts;

/// <summary>Knows at the start whether the player has left a match that still runs.</summary>
public sealed class PvpService : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly QvCommandServer commandServer = null!;

    /// <summary>Null when there is none. It is a secret.</summary>
    public string? NotFinishedMatchKey { get; set; }
    public bool HasNotFinishedMatch => NotFinishedMatchKey != null;

    public void Initialize() => commandServer.RegisterHandler<OnSyncPvpCommand>(OnSyncPvpCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncPvpCommand>(OnSyncPvpCommand);

    public void ResetPvpMatch() => NotFinishedMatchKey = null;

    void OnSyncPvpCommand(OnSyncPvpCommand ev) => NotFinishedMatchKey = ev.data?.matchKey ?? NotFinishedMatchKey;
}
