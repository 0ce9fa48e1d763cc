namespace Server.Frame;

/// <summary>Where the server keeps its files.</summary>
public sealed record ServerFolder(string Path);
