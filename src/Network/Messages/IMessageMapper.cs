using Quillfen.Network.Packages;

namespace Quillfen.Network.Messages;

/// <summary>Turns messages into the payload of packages and back.</summary>
public interface IMessageMapper
{
    /// <summary>Writes parameters and body; returns the command name.</summary>
    string Serialize(IWMessage message, WPackageBuilder payload);
    IWMessage? Deserialize(MessageData data);
}
