using System.Text;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.SystemMessages;

/// <summary>Refuses a request.</summary>
public sealed class ErrorMessage(string message) : IWMessage
{
    public readonly string message = message;

    public override string ToString() => $"{nameof(ErrorMessage)} Message:{message}";
}

public sealed class ErrorMessageMapper() : SingleMessageMapper<ErrorMessage>("wconnection.error")
{
    protected override void Serialize(ErrorMessage message, WPackageBuilder payload) =>
        payload.SetBody(Encoding.UTF8.GetBytes(message.message), WSupportedFormats.Raw);

    protected override ErrorMessage Deserialize(MessageData data) =>
        data.Body.IsEmpty ? throw new MessageMappingException("Parse ErrorMessage failed") : new(data.Text);
}
