namespace Halden.SignIn;

/// <summary>Who is signed in, as the rest of the game sees it.</summary>
public interface IKinlayConnect
{
    bool IsConnected { get; }
    long UserId { get; }
    /// <summary>For statistics; no credential.</summary>
    long SessionId { get; }
}
