/*
 * Names the back to connect to and may bring along a first message for it. The mapper puts the
 * name into the one parameter and the first message, serialized as a full package, into the body;
 * reading reverses both steps. FrontController sends it as a request and waits for the channel in
 * the answer.
 */
using System.Text;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.Fronts;

/// <summary>Asks the front for a connection to a back, and hands that a first message.</summary>
public sealed class FrontConnectMessage : IWMessage
{
    const int maxStringLength = 255;

    public readonly string backId;
    public readonly IWMessage? internalMessage;

    /// <summary>
    /// The name must have 1 to 255 chars. Deserialize builds its result here too, so a received
    /// name outside that range throws an ArgumentException.
    /// </summary>
    public FrontConnectMessage(string backId, IWMessage? internalMessage)
    {
        if (backId.Length == 0) throw new ArgumentException("backId cannot be null or empty");
        if (backId.Length > maxStringLength) throw new ArgumentException($"Max backId length: {maxStringLength} but was {backId.Length}");
        this.backId = backId;
        this.internalMessage = internalMessage;
    }

    public override string ToString() => $"FrontConnectMessage: backId:{backId}, internalMessage:{internalMessage?.ToString() ?? "N/A"}";
}

/// <summary>The first message travels as a whole package of its own.</summary>
public sealed class FrontConnectMessageMapper(MessageToPackageMapper messageToPackageMapper) : SingleMessageMapper<FrontConnectMessage>("front.connect")
{
    protected override void Serialize(FrontConnectMessage message, WPackageBuilder payload)
    {
        payload.AddParameter(Encoding.UTF8.GetBytes(message.backId));
        // Without a first message the body stays unset, which Deserialize turns back into null.
        if (message.internalMessage is { } first)
            payload.SetBody(WPackageToBinarySerializer.SerializeToBinary(messageToPackageMapper.Serialize(first, out _).Build()), WSupportedFormats.Raw);
    }

    protected override FrontConnectMessage Deserialize(MessageData data)
    {
        // What follows the parameters comes out as body and holds the inner package, if there is
        // one.
        var parameters = BinaryHelpers.ParseParametersFromData(data.Body, out var body);
        if (parameters.Count != 1) throw new MessageMappingException($"Wait 1 parameter but was {parameters.Count}");
        var inner = body.IsEmpty
            ? null
            : messageToPackageMapper.Deserialize(WPackageToBinarySerializer.DeserealizeFromBinary(body));
        return new(Encoding.UTF8.GetString(parameters[0].Span), inner);
    }
}
