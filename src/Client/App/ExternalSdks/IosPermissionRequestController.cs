using Engine;

namespace Halden.App.ExternalSdks;

/// <summary>The same question as the start of the game asks it, with a message of its own before.</summary>
public sealed class IosPermissionRequestController : IUniqueAdsIDPermissionBridge, IDefaultBindGlobal
{
    public bool NeedToAskPermission() => false;
    public void RequestUserPermission() { }
    public PermissionStatus GetAuthorizationTrackingStatus() => PermissionStatus.DENIED;
}
