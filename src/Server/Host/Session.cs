using Halden.Common;

namespace Server.Host;

/// <summary>Who a connection belongs to. A match derives its own, to know its players by their connections.</summary>
public class Session(PlayerId player)
{
    public PlayerId Player { get; } = player;

    /// <summary>Where this player finds the server.</summary>
    public string Host { get; init; } = "localhost";
}
