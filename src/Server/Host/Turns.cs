namespace Server.Host;

/// <summary>
/// Runs the game's logic one piece at a time: a command, a call, a timer.
/// What a turn saved is committed before clients hear of it; a turn that fails saves and tells nothing.
/// </summary>
public sealed class Turns
{
    readonly HashSet<Client> recipients = [];

    /// <summary>The database takes part: it begins, commits and undoes with the turn.</summary>
    public event Action? Began, Succeeded, Failed;

    public void Run(Action logic)
    {
        Began?.Invoke();
        try
        {
            logic();
            Succeeded?.Invoke();
        }
        catch
        {
            foreach (var client in recipients) client.Drop();
            recipients.Clear();
            Failed?.Invoke();
            throw;
        }
        var listeners = recipients.ToArray();
        recipients.Clear();
        foreach (var client in listeners) client.Deliver();
    }

    /// <summary>The client has something to be delivered when the running turn succeeds.</summary>
    internal void Enlist(Client client) => recipients.Add(client);
}
