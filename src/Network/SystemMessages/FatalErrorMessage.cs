using System.Buffers.Binary;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.SystemMessages;

public sealed class FatalErrorMessage(ushort errorCode) : IWMessage
{
    public readonly ushort errorCode = errorCode;

    public override string ToString() => $"FatalErrorMessage: errorCode: {errorCode}";
}

public sealed class FatalErrorMessageMapper() : SingleMessageMapper<FatalErrorMessage>("wconnection.fatal_error")
{
    protected override void Serialize(FatalErrorMessage message, WPackageBuilder payload)
    {
        byte[] code = new byte[2];
        BinaryPrimitives.WriteUInt16BigEndian(code, message.errorCode);
        payload.SetBody(code, WSupportedFormats.Raw);
    }

    protected override FatalErrorMessage Deserialize(MessageData data) =>
        data.Body.Length < 2
            ? throw new MessageMappingException("Data is null or have wrong Length")
            : new(BinaryPrimitives.ReadUInt16BigEndian(data.Body.Span));
}
