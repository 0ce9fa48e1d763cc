namespace Halden.App.ExternalSdks;

/// <summary>A desktop has no advertising identifier: nothing is asked.</summary>
public sealed class UniqueAdsIDPermissionBridge : IUniqueAdsIDPermissionBridge
{
    /// <summary>The first version of the phone's system that has the question.</summary>
    public static readonly Version MinVersionToShow = new(14, 5);

    public bool NeedToAskPermission() => false;
    public void RequestUserPermission() { }
    public PermissionStatus GetAuthorizationTrackingStatus() => PermissionStatus.NOT_DETERMINED;
}
