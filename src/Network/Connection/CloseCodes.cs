namespace Quillfen.Network.Connection;

/// <summary>The protocol's own close codes. After any but the first, a connection can be resumed.</summary>
public static class CloseCodes
{
    public const ushort
        NormalCloseCode = 1000,
        AbnormallyCloseCode = 1006,
        ArgumentParseError = 4000,
        ConnectionNotEnstabilished = 4001,
        WrongState = 4002,
        Timeout = 4003,
        ReconnectRequest = 4004,
        Zombie = 4005;
}

/// <summary>A connection closed with one of these is never resumed.</summary>
public static class FatalErrorsCodes
{
    public const ushort
        UnknownError = 4500,
        WrongReconnectKey = 4501,
        ZombieTimeout = 4502,
        LostBack = 4503,
        PackageParseError = 4504,
        ResendOverflow = 4505;
}
