namespace Quillfen.Kinlay.OAuth;

public sealed class LocalhostOAuthSettings(int port, bool isDev = false)
{
    public LocalhostOAuthSettings(int port, string testReturnData) : this(port) => TestReturnData = testReturnData;

    public int Port { get; } = port;
    /// <summary>Chooses the host of the page on which the browser ends.</summary>
    public bool IsDev { get; } = isDev;
    /// <summary>What the browser gets in place of the local page.</summary>
    public string? TestReturnData { get; }
}
