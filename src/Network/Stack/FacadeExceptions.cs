namespace Quillfen.Network.Stack;

public sealed class MarloServerFacadeException(string message, Exception? inner = null) : Exception(message, inner);

public sealed class BackConnectionAlreadyExistException(string message) : Exception(message);
