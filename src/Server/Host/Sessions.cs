using Halden.Common;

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

    /// <summary>Lets nobody else in; a connection that is open stays.</summary>
    public void Close(string authorization) => sessions.Remove(authorization);

    /// <summary>Ends all sessions of a player.</summary>
    public void EndAll(PlayerId player)
    {
        foreach (var (session, _) in sessions.Values)
            if (session.Player == player) session.IsEnded = true;
    }

    /// <summary>Like <see cref="Find"/>, but the key of a match is worth nothing here.</summary>
    public Session? FindSignIn(string? authorization) => Find(authorization) is { } session && session.Opens("game") ? session : null;

    public Session? FindBySid(string? sid) =>
        sid == null ? null : Find(sessions.FirstOrDefault(entry => entry.Value.Session.Sid == sid).Key);

    /// <summary>Null for a foreign authorization as for one that is over.</summary>
    public Session? Find(string? authorization)
    {
        if (authorization == null || !sessions.TryGetValue(authorization, out var found) || IsOver(authorization)) return null;
        sessions[authorization] = (found.Session, time.GetTimestamp());
        return found.Session;
    }

    bool IsOver(string authorization)
    {
        var (session, used) = sessions[authorization];
        return session.IsEnded || time.GetElapsedTime(used) > Life;
    }
}
