namespace Quillfen.Network.Connection;

/// <summary>The limits of one connection, all times in milliseconds. The server's configuration changes some of them.</summary>
public sealed class SystemConnectionSettings
{
    /// <summary>How long a dropped connection can be resumed, from the first drop on.</summary>
    public uint zombieLifeTime = 20000;
    public uint pingInterval = 5000;
    /// <summary>Silence from the server after which the connection is given up.</summary>
    public uint serverTimeout = 20000;
    /// <summary>How many of the server's ping intervals make its time limit.</summary>
    public uint pingsToTimeout = 4;
    public uint connectionTimeout = 5000;
    public uint disconnectionTimeout = 500;
    /// <summary>The credential that resumes the connection; without one it can't be.</summary>
    public byte[]? reconnectKey;
    public bool allowReconnect = true;
    /// <summary>How many packages may come in before the client must acknowledge them.</summary>
    public ushort maxUnconfirm = 30;

    public bool CanReconnect(ushort closeCode) =>
        allowReconnect && reconnectKey != null && closeCode < FatalErrorsCodes.UnknownError && closeCode != CloseCodes.NormalCloseCode;
}
