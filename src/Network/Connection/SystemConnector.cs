using Quillfen.Network.Sockets;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Connection;

/// <summary>Connects, or resumes, as a task.</summary>
public sealed class SystemConnector(WSystemConnectionSM connection, WSConnectionAdapter connectionSettings)
{
    MarloTaskCompletionSource? connecting;

    public MarloTask Connect()
    {
        if (connecting != null) throw new InvalidOperationException("Try to call Connect second time");
        connecting = new();
        var source = connecting;
        connection.OnStateChanged += Follow;
        try
        {
            connection.Connect();
        }
        catch
        {
            Stop();
            throw;
        }
        return source.Task;
    }

    /// <summary>Tries one address after the other.</summary>
    public async MarloTask Connect(IEnumerable<Uri> addresses)
    {
        foreach (var address in addresses)
        {
            connectionSettings.URI = address;
            try
            {
                await Connect();
                return;
            }
            catch (SystemConnectionExceptions)
            {
            }
        }
        throw new ConnectionFailedForAllUriException();
    }

    /// <summary>
    /// Completes the task when the attempt has ended, which includes the closing of its socket: before that
    /// no other address can be tried.
    /// </summary>
    void Follow(ConnectionStateChangedArgs change)
    {
        if (change.newState is SystemConnectionState.Connecting or SystemConnectionState.Disconnecting) return;
        var source = connecting!;
        Stop();
        if (change.newState == SystemConnectionState.Connected) source.Resolve();
        else source.SetError(new SystemConnectionExceptions(
            $"System connection process status switched to unexpected state {change.newState}", change.errorReason));
    }

    void Stop()
    {
        connection.OnStateChanged -= Follow;
        connecting = null;
    }
}
