namespace Server.Host;

/// <summary>Where the server keeps its files.</summary>
public sealed record ServerFolder(string Path);
