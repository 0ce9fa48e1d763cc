using Quillfen.Network.Packages;

namespace Quillfen.Network.Messages;

/// <summary>A mapper of one type, whose messages may each have a name of their own.</summary>
public abstract class GenericMapper<T> : IMessageMapper where T : class, IWMessage
{
    protected abstract string Serialize(T message, WPackageBuilder payload);
    public abstract T? Deserialize(MessageData data);

    string IMessageMapper.Serialize(IWMessage message, WPackageBuilder payload) =>
        Serialize(message as T ?? throw new MessageMappingException($"Mapper: {this} expect type: {typeof(T)} but was: {message.GetType()}"), payload);
    IWMessage? IMessageMapper.Deserialize(MessageData data) => Deserialize(data);
}
