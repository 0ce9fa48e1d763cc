namespace Quillfen.Network.Sockets;

/// <summary>How a connection ended. An error is there when neither side closed it.</summary>
public readonly record struct WebSocketCloseArgs(ushort closeCode, string? closeMessage = null, Exception? error = null);
