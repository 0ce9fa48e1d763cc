using Quillfen.Network.Base;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;
using Quillfen.Network.SystemMessages;

namespace Quillfen.Network.Delivery;

/// <summary>Pings when this side has been silent for too long or owes an acknowledgement.</summary>
public sealed class PingProvider(WMessageConnection messageSender, PackageDataConnection packageConnection, ITickProvider tickProvider, TimeProvider time)
{
    long lastSendTime;
    int recivedUnconfirmed;
    bool active;

    /// <summary>In milliseconds.</summary>
    public uint PingInterval { get; set; }

    /// <summary>How many packages may come in before this side must answer.</summary>
    public ushort MaxUnconfirmed { get; set; }

    public void Activate()
    {
        if (active) throw new InvalidOperationException("Cannot activate PingProvider in active state");
        active = true;
        Reset();
        tickProvider.OnTick += PingAfterSilence;
        packageConnection.OnDataSent += Reset;
        packageConnection.OnDataReceived += Count;
    }

    public void Deactivate()
    {
        if (!active) throw new InvalidOperationException("Cannot deactivate PingProvider in not active state");
        active = false;
        tickProvider.OnTick -= PingAfterSilence;
        packageConnection.OnDataSent -= Reset;
        packageConnection.OnDataReceived -= Count;
    }

    void PingAfterSilence()
    {
        if (active && time.GetElapsedTime(lastSendTime).TotalMilliseconds >= PingInterval) Ping();
    }

    void Count(WPackage package)
    {
        if (++recivedUnconfirmed > MaxUnconfirmed) Ping();
    }

    void Ping() => messageSender.Send(new PingMessage());

    /// <summary>Every package that goes out does the work of a ping.</summary>
    void Reset(WPackage? package = null)
    {
        recivedUnconfirmed = 0;
        lastSendTime = time.GetTimestamp();
    }
}
