namespace Quillfen.Network.Connection;

public class SystemConnectionExceptions(string message, Exception? inner = null) : Exception(message, inner);

/// <summary>What the present state does not accept.</summary>
public sealed class WrongStateException(string message) : SystemConnectionExceptions(message);

/// <summary>A failure of the handshake.</summary>
public sealed class WSyncException(string message) : SystemConnectionExceptions(message);

/// <summary>A failure of an established connection.</summary>
public sealed class WWorkingException(string message, Exception? inner = null) : SystemConnectionExceptions(message, inner);

public sealed class ZombieTimeoutException(string message) : SystemConnectionExceptions(message);

public sealed class ConnectionFailedForAllUriException() : Exception("No address could be connected to");
