namespace Quillfen.Network.Packages;

/// <summary>A received message that is no package.</summary>
public sealed class PackageParseException(string message) : Exception(message);
