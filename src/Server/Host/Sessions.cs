namespace Server.Host;

/// <summary>The authorizations that open a connection: those of signed-in players and those of matches.</summary>
public sealed class Sessions(TimeProvider time)
{
    /// <summary>Not used for so long, an authorization is worth nothing.</summary>
    public static readonly TimeSpan Life = TimeSpan.FromHours(12);
    readonly Dictionary<string, (Session Session, long Used)> sessions = [];

    public void Open(string authorization, Session session)
    {
        foreach (string old in sessions.Keys.Where(IsOver).ToList()) Close(old);
        sessions[authorization] = (session, time.GetTimestamp());
    }

    public void Close(string authorization) => sessions.Remove(authorization);

    /// <summary>Null for a foreign authorization as for one that is over.</summary>
    public Session? Find(string? authorization)
    {
        if (authorization == null || !sessions.TryGetValue(authorization, out var found) || IsOver(authorization)) return null;
        sessions[authorization] = (found.Session, time.GetTimestamp());
        return found.Session;
    }

    bool IsOver(string authorization) => time.GetElapsedTime(sessions[authorization].Used) > Life;
}
