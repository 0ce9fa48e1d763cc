/*
 * Base for mappers with a fixed name and type, which MessageToPackageMapper registers under both
 * in one call. The explicit interface methods take the untyped calls and pass them to the typed
 * overrides, so a subclass handles only T and the payload.
 */
using Quillfen.Network.Packages;

namespace Quillfen.Network.Messages;

/// <summary>A mapper that serves one type of message under one name.</summary>
public interface ISingleMessageMapper : IMessageMapper
{
    string MessageName { get; }
    Type MessageType { get; }
}

/// <inheritdoc/>
public abstract class SingleMessageMapper<T>(string messageName) : ISingleMessageMapper where T : IWMessage
{
    public string MessageName { get; } = messageName;
    public Type MessageType => typeof(T);

    protected abstract void Serialize(T message, WPackageBuilder payload);
    protected abstract T Deserialize(MessageData data);

    string IMessageMapper.Serialize(IWMessage message, WPackageBuilder payload)
    {
        // The cast holds because the mapper is looked up by MessageType, which is exactly T;
        // another type would throw InvalidCastException.
        Serialize((T)message, payload);
        return MessageName;
    }

    IWMessage IMessageMapper.Deserialize(MessageData data) => Deserialize(data);
}

/// <summary>For messages that are nothing but their name.</summary>
public sealed class ParameterlessMapper<T>(string messageName) : SingleMessageMapper<T>(messageName) where T : IWMessage, new()
{
    protected override void Serialize(T message, WPackageBuilder payload) { }
    /// <summary>
    /// Whatever data the package has is ignored.
    /// </summary>
    protected override T Deserialize(MessageData data) => new();
}
