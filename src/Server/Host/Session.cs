using Halden.Common;

namespace Server.Host;

/// <summary>Who a connection belongs to. A match derives its own, to know its players by their connections.</summary>
public class Session(PlayerId player)
{
    public PlayerId Player { get; } = player;

    /// <summary>Where this player finds the server.</summary>
    public string Host { get; init; } = "localhost";

    /// <summary>Names the sign-in in the account library's own calls. It opens no connection.</summary>
    public string? Sid { get; init; }

    /// <summary>The player was ousted, or has given this game up: not even an open connection is answered any more.</summary>
    public bool IsEnded { get; internal set; }

    /// <summary>When somebody has shown its authorization last, or has left the connection that it had opened.</summary>
    internal long Used { get; set; }

    /// <summary>A sign-in opens the backs of the game, and never that of a match.</summary>
    public virtual bool Opens(string back) => !IsLobby(back);

    internal static bool IsLobby(string back) => back.StartsWith("lobby", StringComparison.OrdinalIgnoreCase);
}
