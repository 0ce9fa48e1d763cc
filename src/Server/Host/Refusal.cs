namespace Server.Host;

/// <summary>A command that the rules forbid: the client is told why, and nothing of it remains.</summary>
public sealed class Refusal(string message) : Exception(message);
