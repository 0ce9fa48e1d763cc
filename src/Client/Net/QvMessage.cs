using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Messages;

namespace Halden.Net;

/// <summary>The envelope of one game command. Its fields are its JSON, in this order.</summary>
public sealed class QvMessage : IWMessage
{
    public string? name;
    /// <summary>The back that the command is for, or on arrival the one that it came from.</summary>
    public string? destBackId;
    public string? cmd_id;
    /// <summary>Seconds or milliseconds since 1970; 0 for none.</summary>
    public long srv_time;
    /// <summary>0 when the command belongs to no transaction.</summary>
    public uint transaction_id;
    public JToken? args;

    /// <summary>Raised once when the envelope could not be sent.</summary>
    [JsonIgnore] public Action<QvMessage>? onSendFailed;

    public void ShootFailedToSendEvent()
    {
        var callbacks = onSendFailed;
        onSendFailed = null;
        callbacks?.Invoke(this);
    }
}
