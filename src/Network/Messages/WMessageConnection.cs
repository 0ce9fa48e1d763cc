/*
 * Sends and receives messages on one channel of a shared PackageDataConnection. Sending maps the
 * message to a builder, adds channel, acknowledgement, number and request or response id, and
 * passes the package on. Receiving picks the packages of this channel, maps them back and raises
 * the events. IDRequestManager builds on SendRequest and OnResponse to match answers with
 * requests.
 */
using Quillfen.Network.Packages;

namespace Quillfen.Network.Messages;

/// <summary>Messages on one channel. All channels of a connection share its numbering.</summary>
public sealed class WMessageConnection : IDisposable
{
    readonly MessageConnectionFactory shared;
    readonly ushort channelId;
    bool isDisposed;

    internal WMessageConnection(MessageConnectionFactory shared, ushort channelId)
    {
        this.shared = shared;
        this.channelId = channelId;
        shared.Packages.OnDataReceived += Receive;
    }

    public event Action<IWMessage>? OnDataSent, OnDataReceived;

    /// <summary>Raised after <see cref="OnDataReceived"/> with the id of the request, or of the request that is answered.</summary>
    public event Action<ushort, IWMessage>? OnRequest, OnResponse;
    public event Action<Exception>? OnError;

    public void Send(IWMessage message) => Send(message, static builder => builder);
    public void SendRequest(IWMessage message, ushort requestId) => Send(message, builder => builder.SetRequestId(requestId));
    public void SendResponse(IWMessage message, ushort responseId) => Send(message, builder => builder.SetResponseId(responseId));

    public void Dispose()
    {
        isDisposed = true;
        // A raise already under way still calls Receive once more; with the handlers cleared
        // below, it reaches nobody.
        shared.Packages.OnDataReceived -= Receive;
        OnDataReceived = null;
        OnDataSent = null;
        OnResponse = null;
        OnRequest = null;
        OnError = null;
    }

    void Send(IWMessage message, Func<WPackageBuilder, WPackageBuilder> address)
    {
        ObjectDisposedException.ThrowIf(isDisposed, this);
        // The mapper runs before a number is taken, so a message that can't be mapped leaves no
        // gap in the numbering. System commands get 0 and use up no number.
        var builder = shared.Mapper.Serialize(message, out bool isSystemCommand)
            .SetChannel(channelId)
            .SetLastPackageNumber(shared.Incoming.GetId())
            .SetPackageNumber(isSystemCommand ? (ushort)0 : shared.Numbers.GetId());
        shared.Packages.Send(address(builder).Build());
        OnDataSent?.Invoke(message);
    }

    void Receive(WPackage package)
    {
        // The channel is checked first, so other channels' packages are never mapped here. A null
        // message ends here too.
        if (package.channelId != channelId || Read(package) is not { } message) return;
        OnDataReceived?.Invoke(message);
        // Id 0 means neither request nor response. Otherwise the flag decides, as both use the
        // same field.
        if (package.requestId == 0) return;
        bool isRequest = (package.flags & WPackageFlags.responseExpectedMask) != 0;
        (isRequest ? OnRequest : OnResponse)?.Invoke(package.requestId, message);
    }

    IWMessage? Read(WPackage package)
    {
        try
        {
            return shared.Mapper.Deserialize(package);
        }
        catch (Exception error)
        {
            // Errors end here as events, so one unreadable package does not stop the handlers of
            // other channels.
            OnError?.Invoke(error as MessageMappingException ?? new MessageMappingException("Internal Mapping exception", error));
            return null;
        }
    }
}
