using Halden.App.States;
using Halden.Common;

namespace Server.Host;

/// <summary>Who is connected. A player has one connection to the game, and during a match one to that; a new one ends the older.</summary>
public sealed class Clients
{
    readonly HashSet<Client> all = [];

    /// <summary>Raised in a turn of its own when a connection is authorized, and when it is lost for good.</summary>
    public event Action<Client>? Joined, Left;

    /// <summary>Raised when a connection is interrupted and when it goes on; what is sent meanwhile arrives later.</summary>
    public event Action<Client, bool>? Reached;

    public IReadOnlyCollection<Client> All => all;

    /// <summary>The player's connection to the game; null while the player is away.</summary>
    public Client? Find(PlayerId player) => all.FirstOrDefault(client => client.Player == player && !client.IsInMatch);

    internal void Add(Client client)
    {
        if (all.FirstOrDefault(other => other.Player == client.Player && other.IsInMatch == client.IsInMatch) is { } older)
        {
            Remove(older);
            if (!older.IsInMatch) older.Send(new OnAlreadyConnectCommand());
            older.Close();
        }
        if (client.IsInMatch && Find(client.Player) is { } main) main.IsAtHome = false;
        all.Add(client);
        Joined?.Invoke(client);
    }

    internal void Reach(Client client, bool isReached)
    {
        if (all.Contains(client)) Reached?.Invoke(client, isReached);
    }

    internal void Remove(Client client)
    {
        if (all.Remove(client)) Left?.Invoke(client);
    }
}
