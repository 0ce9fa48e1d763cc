namespace Quillfen.Network.Sockets;

/// <param name="bufferSize">Bytes asked for in one receive call.</param>
/// <param name="maxDataSize">The longest message in either direction.</param>
public sealed record WebSocketSettings(Uri uri, int bufferSize = WebSocketSettings.defaultBufferSize, int maxDataSize = WebSocketSettings.defaultMaxPackageSize)
{
    public const int defaultBufferSize = 1024, defaultMaxPackageSize = 1 << 30;
}
