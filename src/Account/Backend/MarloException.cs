namespace Quillfen.Kinlay.Backend;

/// <summary>The library is set up or answered in a way that it cannot work with.</summary>
public sealed class MarloException(string? message = null, Exception? inner = null) : Exception(message, inner);
