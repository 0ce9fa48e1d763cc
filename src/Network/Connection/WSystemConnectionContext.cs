/*
 * Holds the parts of one connection that stay the same while its states come and go. The states
 * reach them through the machine, and so share counters, timers and settings. ApplySettings copies
 * the limits into the modules; the machine calls it at the start, and ConnectedState after each
 * ConfigMessage.
 */
using Quillfen.Network.Base;
using Quillfen.Network.Delivery;
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;

namespace Quillfen.Network.Connection;

/// <summary>What one connection is made of, for its states.</summary>
public sealed class WSystemConnectionContext
{
    public required MessageResender Resender { get; init; }
    public required PingProvider PingProvider { get; init; }
    public required ConnectionTimeoutModule ServerTimeoutModule { get; init; }
    /// <summary>
    /// Runs on across states, from the first drop until the connection is established again or
    /// given up.
    /// </summary>
    public required TimeoutModule ZombieTimeoutModule { get; init; }
    public required MessageIdSource MessageIdSource { get; init; }
    public required IncomingMessageCounter IncomingMessageCounter { get; init; }
    public required WSConnectionAdapter ConnectionController { get; init; }
    public required WMessageConnection SystemConnection { get; init; }
    public required PackageDataConnection PackageConnection { get; init; }
    public required SystemConnectionSettings ConnectionSettings { get; init; }

    /// <summary>Hands the limits of the settings to the modules that watch them.</summary>
    public void ApplySettings()
    {
        // These are copies: a changed setting has no effect here until ApplySettings is called
        // again.
        PingProvider.PingInterval = ConnectionSettings.pingInterval;
        PingProvider.MaxUnconfirmed = ConnectionSettings.maxUnconfirm;
        ServerTimeoutModule.Timeout = ConnectionSettings.serverTimeout;
        ZombieTimeoutModule.Timeout = ConnectionSettings.zombieLifeTime;
    }
}
