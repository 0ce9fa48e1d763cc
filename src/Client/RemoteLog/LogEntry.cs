namespace Halden.RemoteLog;

/// <summary>A text for the collector with what is known about its sender.</summary>
public readonly record struct LogEntry(string? Type, string Body, IReadOnlyCollection<KeyValuePair<string, string>> Parameters);

/// <param name="Id">The stored log's name; null when it was not stored.</param>
public readonly record struct SendSkeinResult(string? Id);
