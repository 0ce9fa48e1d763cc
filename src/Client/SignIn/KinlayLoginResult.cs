using Quillfen.Kinlay.Backend;

namespace Halden.SignIn;

/// <summary>What the game needs to go on, or why it cannot.</summary>
public sealed class KinlayLoginResult
{
    /// <summary>Null when the player is signed in.</summary>
    public string? error { get; init; }
    public string? msg { get; init; }
    public MarloAuthorizeError errorType { get; init; }

    /// <summary>Opens the connections to the game's servers: never log it.</summary>
    public string? authString { get; init; }
    public string? staticHost { get; init; }
    public WyKinProjectData? data { get; init; }
    /// <summary>Stays empty: the limits of the version are in <see cref="data"/>.</summary>
    public string? clientMinVersion { get; init; }

    public static KinlayLoginResult FromException(Exception exception) =>
        new() { error = "Exception during auth", msg = "Authentication exception: " + exception.Message };
}
