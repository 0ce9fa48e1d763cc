using System.Buffers.Binary;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.SystemMessages;

/// <summary>The server's wishes for this connection; times are in milliseconds.</summary>
public sealed class ConfigMessage(uint pingInterval, uint serverPingInterval, uint zombieLifetime, ushort maxUnconfirm) : IWMessage
{
    public readonly uint pingInterval = pingInterval;
    public readonly ushort maxUnconfirm = maxUnconfirm;
    public readonly uint zombieLifetime = zombieLifetime;
    public readonly uint serverPingInterval = serverPingInterval;

    public override string ToString() =>
        $"ConfigMessage( pingInterval: {pingInterval}, serverPingInterval: {serverPingInterval}, zombieLifetime: {zombieLifetime})";
}

public sealed class ConfigMessageMapper() : SingleMessageMapper<ConfigMessage>("wconnection.conf")
{
    const int parametersCount = 4;

    protected override void Serialize(ConfigMessage message, WPackageBuilder payload) => payload
        .AddParameter(message.pingInterval)
        .AddParameter(message.serverPingInterval)
        .AddParameter(message.zombieLifetime)
        .AddParameter(message.maxUnconfirm);

    protected override ConfigMessage Deserialize(MessageData data)
    {
        var parameters = BinaryHelpers.ParseParametersFromData(data.Body, out _);
        if (parameters.Count < parametersCount) throw new MessageMappingException($"Expected {parametersCount} parameters but got {parameters.Count}");
        return new(Number(parameters[0]), Number(parameters[1]), Number(parameters[2]), BinaryPrimitives.ReadUInt16BigEndian(parameters[3].Span));
    }

    static uint Number(ReadOnlyMemory<byte> parameter) => BinaryPrimitives.ReadUInt32BigEndian(parameter.Span);
}
