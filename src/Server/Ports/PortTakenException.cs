namespace Server.Ports;

/// <summary>Something else listens where the local server should. The message is for the player.</summary>
public sealed class PortTakenException(int port)
    : IOException($"Port {port} is taken by another program. End that, or name another port: --server http://127.0.0.1:PORT");
