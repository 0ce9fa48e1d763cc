/*
 * Passed to OnError by IncomingMessageCounter, not thrown, so counting goes on.
 */
namespace Quillfen.Network.Messages;

public sealed class WrongMessageOederException(string message) : Exception(message);
