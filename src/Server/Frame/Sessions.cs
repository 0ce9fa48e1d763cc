namespace Server.Frame;

/// <summary>The authorizations that open a connection: those of signed-in players and those of matches.</summary>
public sealed class Sessions
{
    readonly Dictionary<string, Session> sessions = [];

    public void Open(string authorization, Session session) => sessions[authorization] = session;
    public void Close(string authorization) => sessions.Remove(authorization);
    public Session? Find(string authorization) => sessions.GetValueOrDefault(authorization);
}
