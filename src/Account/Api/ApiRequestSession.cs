namespace Quillfen.Kinlay.Api;

/// <summary>Chooses the account service's host and says in whose name a call is made.</summary>
public sealed class ApiRequestSession
{
    public string? Sandbox { get; set; }
    public bool IsDev { get; set; }
    /// <summary>A credential: it travels in the query and is never logged.</summary>
    public string? SessionId { get; set; }
}
