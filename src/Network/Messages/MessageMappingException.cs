namespace Quillfen.Network.Messages;

/// <summary>A message that could not be written, or a package that could not be read.</summary>
public class MessageMappingException(string message, Exception? inner = null) : Exception(message, inner);

public sealed class MapperAlreadyRegisteredException(string message) : MessageMappingException(message);
public sealed class MapperNotExistException(string message) : MessageMappingException(message);
public sealed class MessageNotRegisteredException(string message) : MessageMappingException(message);
