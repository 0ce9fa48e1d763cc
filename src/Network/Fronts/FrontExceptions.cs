/*
 * FrontController reports a closing by the front through OnError as ClosedByServerException; the
 * other two are thrown by OpenConnection.
 */
namespace Quillfen.Network.Fronts;

public sealed class ClosedByServerException(ushort closeCode, string backId) : Exception($"The server closed '{backId}' with {closeCode}")
{
    public readonly ushort closeCode = closeCode;
}

public sealed class ConnectionAlreadyExistException(string message) : Exception(message);

public sealed class OpenConnectionException(string message) : Exception(message);
