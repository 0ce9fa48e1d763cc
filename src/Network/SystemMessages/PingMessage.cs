using Quillfen.Network.Messages;

namespace Quillfen.Network.SystemMessages;

/// <summary>Says that the sender lives, and in its header what it has received.</summary>
public sealed class PingMessage : IWMessage;

public sealed class ZombieMessage : IWMessage;

public sealed class FrontRequestTime : IWMessage
{
    public override string ToString() => "front.request_time";
}
