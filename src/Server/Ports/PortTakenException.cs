namespace Server.Ports;

/// <summary>Something else listens where the local server should. The message is for the player.</summary>
public sealed class PortTakenException(int port, bool isDeveloperMode) : IOException(
    $"Port {port} is taken by another program. End that to go on with your game. "
    + $"Or begin another one with --server http://127.0.0.1:PORT, which is kept in \"{ServerProcess.FolderAt("PORT", isDeveloperMode)}\".");
