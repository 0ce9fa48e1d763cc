using Engine;

namespace Halden.SignIn;

/// <summary>The player's sign-in. Nobody is signed in yet.</summary>
public sealed class KinlayConnect : IKinlayConnect, IDefaultBindGlobal
{
    public bool IsConnected => false;
    public long UserId => 0;
    public long SessionId => 0;
}
