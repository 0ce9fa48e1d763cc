namespace Server.Host;

/// <summary>Where the server keeps its files.</summary>
public sealed record ServerFolder(string Path)
{
    /// <summary>With this key the server signs its greeting. It is made when the first game visits the server.</summary>
    public const string KeyFile = "greeting.key";
}
