namespace Quillfen.Network.Messages;

/// <summary>Makes the channels of one connection, over all that they share.</summary>
public sealed record MessageConnectionFactory(
    PackageDataConnection Packages, MessageToPackageMapper Mapper, MessageIdSource Numbers, IncomingMessageCounter Incoming)
{
    public WMessageConnection CreateConnection(ushort channelId) => new(this, channelId);
}
