namespace Halden.SignIn;

/// <summary>The player's sign-in, as the rest of the game sees it.</summary>
public interface IKinlayConnect
{
    /// <summary>Whether the last attempt to sign in succeeded.</summary>
    bool IsConnected { get; }
    /// <summary>0 is nobody.</summary>
    long UserId { get; }
    /// <summary>A number for statistics, no credential.</summary>
    long SessionId { get; }
    WyMarloManager? manager { get; }

    /// <summary>Never fails: what went wrong is in the result.</summary>
    Task<KinlayLoginResult> Connect();
}
