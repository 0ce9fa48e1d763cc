/*
 * Wraps another message so that the front can hand it to a group of clients. The mapper turns the
 * inner message into a complete package, puts that in the body, and places the group, the flags
 * and the package's own command and flags before it as parameters.
 */
using System.Text;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.Fronts;

public enum BroadcastMessageFlags
{
    None = 0,
    SendCopyToServer = 1,
    SendEchoBack = 2,
}

/// <summary>Passes a message to a group of clients.</summary>
public sealed class FrontClientBroadcastMessage(string groupId, BroadcastMessageFlags messageFlags, IWMessage messageToBroadcast) : IWMessage
{
    /// <summary>
    /// Goes into groupId like an ordinary group name; the mapper does not treat it differently.
    /// </summary>
    public const string SendToAllMyGroupsGroupId = "__MY_ALL";

    public readonly string groupId = groupId;
    public readonly BroadcastMessageFlags messageFlags = messageFlags;
    public readonly IWMessage messageToBroadcast = messageToBroadcast;

    public override string ToString() => $"FrontClientBroadcastMessage: groupId:{groupId} messageFlags:{messageFlags} messageToBroadcast:{messageToBroadcast}";
}

/// <summary>Written only: no server of ours passes messages on.</summary>
public sealed class FrontClientBroadcastMessageMapper(MessageToPackageMapper messageToPackageMapper)
    : SingleMessageMapper<FrontClientBroadcastMessage>("front.client_broadcast")
{
    protected override void Serialize(FrontClientBroadcastMessage message, WPackageBuilder payload)
    {
        // Built before the parameters, because two of them repeat values from the finished
        // package.
        var package = messageToPackageMapper.Serialize(message.messageToBroadcast, out _).Build();
        payload.AddParameter(Encoding.UTF8.GetBytes(message.groupId))
            .AddParameter([Flags(message.messageFlags)])
            .AddParameter(package.commandId)
            .AddParameter(package.flags)
            .SetBody(WPackageToBinarySerializer.SerializeToBinary(package), WSupportedFormats.Raw);
    }

    protected override FrontClientBroadcastMessage Deserialize(MessageData data) => throw new NotSupportedException();

    /// <summary>
    /// The numbers sent are not those of the enum: SendEchoBack is 2 there and goes out as 1,
    /// SendCopyToServer is 1 and goes out as 2. A combination of both, 3, matches no case and
    /// throws.
    /// </summary>
    static byte Flags(BroadcastMessageFlags flags) => flags switch
    {
        BroadcastMessageFlags.None => 0,
        BroadcastMessageFlags.SendEchoBack => 1,
        BroadcastMessageFlags.SendCopyToServer => 2,
        _ => throw new ArgumentOutOfRangeException(nameof(flags)),
    };
}
