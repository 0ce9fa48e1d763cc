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

    /// <summary>Ends the player's connections and tells him that his game is played elsewhere.</summary>
    /// <param name="asking">Has asked for this and begins anew by itself, so it is told nothing.</param>
    public void Oust(PlayerId player, Session? asking = null)
    {
        // The game goes first: a match that closes before would be taken for a fault of the network.
        foreach (var client in all.Where(client => client.Player == player).OrderBy(client => client.IsInMatch).ToArray())
        {
            Remove(client);
            if (client.Session == asking) continue;
            if (!client.IsInMatch) client.Send(new OnAlreadyConnectCommand());
            client.Close();
        }
    }

    internal void Add(Client client)
    {
        if (client.IsInMatch) LeaveMatch(client.Player);
        else
        {
            if (Find(client.Player) is { } older && older.Session != client.Session) older.Session.IsEnded = true;
            Oust(client.Player);
        }
        all.Add(client);
        Joined?.Invoke(client);
    }

    internal void Reach(Client client, bool isReached)
    {
        client.IsReached = isReached;
        if (all.Contains(client)) Reached?.Invoke(client, isReached);
    }

    internal void Remove(Client client)
    {
        if (all.Remove(client)) Left?.Invoke(client);
    }

    void LeaveMatch(PlayerId player)
    {
        if (all.FirstOrDefault(client => client.Player == player && client.IsInMatch) is not { } older) return;
        Remove(older);
        older.Close();
    }
}
