using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.Delivery;

/// <summary>Keeps every numbered package until the other side acknowledges it, and sends all of them again when a connection is resumed.</summary>
public sealed class MessageResender
{
    /// <summary>Numbers begin anew after 65535. With more packages waiting, an old number could be taken for a new one.</summary>
    const int queueSize = 65533;

    readonly Queue<WPackage> packages = [];
    readonly PackageDataConnection binaryConnection;
    readonly IncomingMessageCounter incomingMessageCounter;
    long bytes;
    bool isResending;

    public MessageResender(PackageDataConnection binaryConnection, IncomingMessageCounter incomingMessageCounter)
    {
        this.binaryConnection = binaryConnection;
        this.incomingMessageCounter = incomingMessageCounter;
        binaryConnection.OnDataSent += Keep;
        binaryConnection.OnBeforeDataReceived += package => Release(package.lastPackageNumber);
    }

    public event Action? OnOverflow;

    /// <summary>How many bytes the kept packages may hold together.</summary>
    public long MaxBytes { get; init; } = long.MaxValue;

    public void Clear()
    {
        packages.Clear();
        bytes = 0;
    }

    public void Resend()
    {
        isResending = true;
        foreach (var package in packages)
        {
            package.lastPackageNumber = incomingMessageCounter.GetId();
            binaryConnection.Send(package);
        }
        isResending = false;
    }

    void Keep(WPackage package)
    {
        if (package.isSystem || isResending) return;
        if (packages.Count >= queueSize || bytes + package.data.Length > MaxBytes)
        {
            OnOverflow?.Invoke();
            return;
        }
        packages.Enqueue(package);
        bytes += package.data.Length;
    }

    /// <summary>
    /// Drops the packages up to the acknowledged one. An acknowledgement that is not in the queue is an old one, and drops nothing.
    /// </summary>
    void Release(ushort acknowledged)
    {
        if (packages.Count == 0) return;
        int position = Distance(packages.Peek().packageNum, acknowledged);
        for (int count = position < packages.Count ? position + 1 : 0; count > 0; count--)
            bytes -= packages.Dequeue().data.Length;
    }

    /// <summary>Steps from one number to another; after 65535 comes 1.</summary>
    static int Distance(ushort from, ushort to) => to >= from ? to - from : to + ushort.MaxValue - from;
}
