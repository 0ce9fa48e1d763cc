namespace Halden.App.ExternalSdks;

/// <summary>A desktop has no advertising identifier: nothing is asked.</summary>
public sealed class UniqueAdsIDPermissionBridge : IUniqueAdsIDPermissionBridge
{
    public bool NeedToAskPermission() => false;
    public void RequestUserPermission() { }
    public PermissionStatus GetAuthorizationTrackingStatus() => PermissionStatus.NOT_DETERMINED;
}
