/*
 * Two separate types, so that a catch can tell the timeouts apart.
 */
namespace Quillfen.Network.Sockets;

public sealed class ConnectionTimeoutException(string message) : Exception(message);

public sealed class DisconnectionTimeoutException(string message) : Exception(message);
