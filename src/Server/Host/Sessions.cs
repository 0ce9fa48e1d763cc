using Halden.Common;

namespace Server.Host;

/// <summary>The authorizations that open a connection: those of signed-in players and those of matches.</summary>
public sealed class Sessions
{
    /// <summary>Not used for so long, an authorization is worth nothing. An open connection uses its own all the time.</summary>
    public static readonly TimeSpan Life = TimeSpan.FromHours(12);

    readonly Clients clients;
    readonly TimeProvider time;
    readonly Dictionary<string, Session> sessions = [];

    public Sessions(Clients clients, TimeProvider time)
    {
        this.clients = clients;
        this.time = time;
        clients.Left += client => Use(client.Session);
    }

    public void Open(string authorization, Session session)
    {
        foreach (string old in sessions.Keys.Where(key => IsOver(sessions[key])).ToList()) Close(old);
        sessions[authorization] = session;
        Use(session);
    }

    /// <summary>Lets nobody else in; a connection that is open stays.</summary>
    public void Close(string authorization) => sessions.Remove(authorization);

    /// <summary>Ends all sessions of a player.</summary>
    public void EndAll(PlayerId player)
    {
        foreach (var session in sessions.Values)
            if (session.Player == player) session.IsEnded = true;
    }

    /// <summary>Like <see cref="Find"/>, but the key of a match is worth nothing here.</summary>
    public Session? FindSignIn(string? authorization) => Find(authorization) is { } session && session.Opens("game") ? session : null;

    public Session? FindBySid(string? sid) =>
        sid == null ? null : Find(sessions.FirstOrDefault(entry => entry.Value.Sid == sid).Key);

    /// <summary>Null for a foreign authorization as for one that is over.</summary>
    public Session? Find(string? authorization)
    {
        if (authorization == null || !sessions.TryGetValue(authorization, out var found) || IsOver(found)) return null;
        Use(found);
        return found;
    }

    void Use(Session session) => session.Used = time.GetTimestamp();

    bool IsOver(Session session)
    {
        bool isConnected = clients.All.Any(client => client.Session == session);
        return session.IsEnded || (!isConnected && time.GetElapsedTime(session.Used) > Life);
    }
}
