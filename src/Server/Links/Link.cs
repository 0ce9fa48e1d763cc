using Quillfen.Network.Base;
using Quillfen.Network.Connection;
using Quillfen.Network.Delivery;
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;
using Quillfen.Network.SystemMessages;

namespace Server.Links;

/// <summary>
/// The server's side of one connection, over as many sockets as it takes: what the client has not acknowledged waits for the next one.
/// A client that breaks the protocol loses its connection, and nobody else notices.
/// </summary>
sealed class Link : IDataConnection
{
    /// <summary>How many bytes may wait for a client that does not read or acknowledge them.</summary>
    public const int LargestBacklog = 4 << 20;

    static readonly ConfigMessage config = new(pingInterval: 5000, serverPingInterval: 5000, zombieLifetime: 20000, maxUnconfirm: 30);

    readonly PackageDataConnection packages;
    readonly MessageResender resender;
    readonly PingProvider pings;
    readonly ConnectionTimeoutModule silence;
    readonly TimeoutModule lifetime;
    ISocket? socket;

    public Link(MessageToPackageMapper mapper, ITickProvider ticks, TimeProvider time)
    {
        packages = new(this);
        Channels = new(packages, mapper, new(), new(packages));
        System = Channels.CreateConnection(0);
        resender = new(packages, Channels.Incoming) { MaxBytes = LargestBacklog };
        silence = new(packages, ticks, time) { Timeout = config.pingInterval * 4 };
        lifetime = new(ticks, time) { Timeout = config.zombieLifetime };
        pings = new(System, packages, ticks, time) { PingInterval = config.serverPingInterval, MaxUnconfirmed = config.maxUnconfirm };

        Channels.Incoming.OnError += _ => End(CloseCodes.WrongState);
        packages.OnError += _ => End(FatalErrorsCodes.PackageParseError);
        System.OnError += _ => End(FatalErrorsCodes.PackageParseError);
        resender.OnOverflow += () => End(FatalErrorsCodes.ResendOverflow);
        silence.OnTimeout += () => Detach(CloseCodes.Timeout);
        lifetime.OnTimeout += () => End(FatalErrorsCodes.ZombieTimeout);
    }

    public event Action<byte[]>? OnDataReceived;

    /// <summary>Raised once, when the connection can't be resumed any more.</summary>
    public event Action? OnEnded;

    /// <summary>Raised when its socket is lost, and when another has taken its place.</summary>
    public event Action<bool>? OnReached;

    public MessageConnectionFactory Channels { get; }
    public WMessageConnection System { get; }
    public bool IsEnded { get; private set; }
    /// <summary>Why it has ended.</summary>
    public ushort EndCode { get; private set; }

    /// <summary>Goes on with a socket whose handshake has come in.</summary>
    public void Attach(ISocket newSocket, byte[] handshake, byte[] key)
    {
        Detach(CloseCodes.ReconnectRequest);
        socket = newSocket;
        lifetime.Reset();
        pings.Activate();
        silence.Start();
        Receive(newSocket, handshake);
        if (IsEnded) return;
        System.Send(new AcknowledgeMessage(key));
        System.Send(config);
        packages.PassOnlySystemMessages = false;
        resender.Resend();
        OnReached?.Invoke(true);
    }

    public void Receive(ISocket from, byte[] message)
    {
        if (from == socket) OnDataReceived?.Invoke(message);
    }

    public void Send(byte[] message) => socket?.Send(message);

    public void HandleClosed(ISocket closed, ushort code)
    {
        if (closed != socket) return;
        if (code is CloseCodes.NormalCloseCode or >= FatalErrorsCodes.UnknownError) End(code);
        else Detach(code);
    }

    public void End(ushort code)
    {
        if (IsEnded) return;
        IsEnded = true;
        EndCode = code;
        Detach(code);
        lifetime.Reset();
        OnEnded?.Invoke();
    }

    /// <summary>Leaves the socket; for a while the client can come back with another.</summary>
    void Detach(ushort code)
    {
        if (socket == null) return;
        socket.Close(code);
        socket = null;
        packages.PassOnlySystemMessages = true;
        pings.Deactivate();
        silence.Stop();
        lifetime.Start();
        if (!IsEnded) OnReached?.Invoke(false);
    }
}
