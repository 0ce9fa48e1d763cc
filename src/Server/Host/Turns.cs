using System.Runtime.ExceptionServices;

namespace Server.Host;

/// <summary>
/// Runs the game's logic one piece at a time: a command, a call, a timer.
/// What a turn saved is committed before clients hear of it; a turn that fails saves and tells nothing.
/// </summary>
public sealed class Turns
{
    readonly HashSet<Client> recipients = [];
    readonly Queue<(Action Save, Action<Exception?> Ended)> saves = [];

    /// <summary>The database takes part: it begins, commits and undoes with the turn.</summary>
    public event Action? Began, Succeeded, Failed;

    public void Run(Action logic)
    {
        if (Try(logic) is { } error)
        {
            foreach (var client in recipients) client.Drop();
            recipients.Clear();
            saves.Clear();
            ExceptionDispatchInfo.Throw(error);
        }
        while (saves.TryDequeue(out var next)) next.Ended(Try(next.Save));
        var listeners = recipients.ToArray();
        recipients.Clear();
        foreach (var client in listeners) client.Deliver();
    }

    /// <inheritdoc cref="Schedule.Save"/>
    internal void Save(Action save, Action<Exception?> ended) => saves.Enqueue((save, ended));

    Exception? Try(Action logic)
    {
        Began?.Invoke();
        try
        {
            logic();
            Succeeded?.Invoke();
            return null;
        }
        catch (Exception error)
        {
            Failed?.Invoke();
            return error;
        }
    }

    /// <summary>The client has something to be delivered when the running turn succeeds.</summary>
    internal void Enlist(Client client) => recipients.Add(client);
}
