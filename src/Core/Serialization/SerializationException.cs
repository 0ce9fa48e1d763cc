/*
 * Reports failures of serialization. Constructors without values keep the message as it is, braces
 * included; the others pass it through string.Format. An inner exception goes first: after the
 * message it would count as a value to format.
 */
namespace Quillfen.Stratum.Serialization;

public class SerializationException : Exception
{
    public SerializationException(string message) : base(message) { }
    public SerializationException(string message, params object?[] values) : base(string.Format(message, values)) { }
    public SerializationException(Exception innerException, string message) : base(message, innerException) { }
    public SerializationException(Exception innerException, string message, params object?[] values) : base(string.Format(message, values), innerException) { }
}
