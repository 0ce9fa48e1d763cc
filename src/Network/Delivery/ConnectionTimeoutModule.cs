using Quillfen.Network.Base;
using Quillfen.Network.Messages;

namespace Quillfen.Network.Delivery;

/// <summary>Runs out when the other side has been silent for too long.</summary>
public sealed class ConnectionTimeoutModule : TimeoutModule
{
    public ConnectionTimeoutModule(PackageDataConnection connection, ITickProvider tickProvider, TimeProvider time) : base(tickProvider, time) =>
        connection.OnBeforeDataReceived += _ =>
        {
            if (Active) UpdateTime();
        };
}
