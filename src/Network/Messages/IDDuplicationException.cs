/*
 * Thrown by IDRequestManager when a new id still has a request pending.
 */
namespace Quillfen.Network.Messages;

public sealed class IDDuplicationException(string message) : Exception(message);
