namespace Halden.Match;

/// <param name="Latency">Milliseconds between a question to the combat server and its answer.</param>
public sealed record OnLatencyUpdate(int Latency);
