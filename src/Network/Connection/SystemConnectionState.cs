/*
 * Names the phases shown to callers; BackConnectingState and WConnectingState both count as
 * Connecting.
 */
namespace Quillfen.Network.Connection;

public enum SystemConnectionState
{
    Disconnected = 0,
    Connecting = 1,
    Connected = 2,
    WaitReconnect = 3,
    Disconnecting = 4,
}
