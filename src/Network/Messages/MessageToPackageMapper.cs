/*
 * Chooses the IMessageMapper that writes or reads a message, and ties its name to a command id.
 * Mappers are registered first, by name, by type or both; the fallback serves the rest. Serialize
 * returns a builder that still lacks channel and numbers, which WMessageConnection adds. Without
 * any mapper both directions throw MapperNotExistException: Send passes it to its caller, while
 * the receiving side reports it through OnError.
 */
using Quillfen.Network.Packages;

namespace Quillfen.Network.Messages;

/// <summary>Finds the mapper of a message: by its type when it is sent, by its command id when it is received.</summary>
public sealed class MessageToPackageMapper(CommandNameRegistry names)
{
    readonly Dictionary<uint, IMessageMapper> mappersByCommand = [];
    readonly Dictionary<Type, IMessageMapper> mappersByType = [];
    IMessageMapper? fallbackMapper;

    /// <summary>
    /// Serves receiving only. The key is the id, so two names that give the same id clash as well.
    /// </summary>
    public void Register(string name, IMessageMapper mapper)
    {
        uint id = names.GetCommandId(name);
        if (!mappersByCommand.TryAdd(id, mapper)) throw new MapperAlreadyRegisteredException($"Mapper for '{id}' is already registered");
    }

    /// <summary>
    /// Serves sending only; reading needs the name registered too.
    /// </summary>
    public void Register(Type type, IMessageMapper mapper)
    {
        if (!mappersByType.TryAdd(type, mapper)) throw new MapperAlreadyRegisteredException($"Mapper for '{type}' is already registered");
    }

    public void Register(ISingleMessageMapper mapper, bool isSystem = false)
    {
        Register(mapper.MessageName, mapper);
        Register(mapper.MessageType, mapper);
        names.Register(mapper.MessageName, isSystem);
    }

    /// <summary>Serves whatever has no mapper of its own.</summary>
    public void RegisterFallback(IMessageMapper mapper)
    {
        if (fallbackMapper != null) throw new MapperAlreadyRegisteredException("Fallback mapper is already registered");
        fallbackMapper = mapper;
    }

    public WPackageBuilder Serialize(IWMessage message, out bool isSystemCommand)
    {
        // Looks up the exact runtime type: a class derived from a registered one goes to the
        // fallback.
        var mapper = mappersByType.GetValueOrDefault(message.GetType()) ?? fallbackMapper
            ?? throw new MapperNotExistException($"Cannot find mapper for '{message.GetType()}'");
        var builder = new WPackageBuilder();
        // The mapper must run first, because the name it returns decides both the command id and
        // whether the command is a system one.
        string name = mapper.Serialize(message, builder);
        isSystemCommand = names.IsSystemCommand(name);
        return builder.SetCommandId(names.GetCommandId(name));
    }

    public IWMessage? Deserialize(WPackage package)
    {
        var mapper = mappersByCommand.GetValueOrDefault(package.commandId) ?? fallbackMapper
            ?? throw new MapperNotExistException($"Cannot find mapper for '{package.commandId}'");
        return mapper.Deserialize(new(package, names));
    }
}
