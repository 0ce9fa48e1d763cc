namespace Quillfen.Network.Http;

/// <summary>Where the backend's calls go and how they are signed; known once the player is signed in.</summary>
public sealed class MarloHttpEnvironment
{
    public string? Host { get; set; }
    public string? StaticHost { get; set; }
    public string? Scheme { get; set; }
    public string? Sandbox { get; set; }
    public string? ProjectIdent { get; set; }
    public string? BuildVersion { get; set; }
    /// <summary>A credential: never log it.</summary>
    public string? RequestAuth { get; set; }
}
