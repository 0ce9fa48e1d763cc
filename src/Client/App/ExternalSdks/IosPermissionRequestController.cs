using Engine;

namespace Halden.App.ExternalSdks;

/// <summary>The same question as the start of the game asks it, with a message of its own before.</summary>
public sealed class IosPermissionRequestController : IUniqueAdsIDPermissionBridge, IDefaultBindGlobal
{
    /// <summary>The first version of the phone's system that has the question.</summary>
    public static readonly Version MinVersionToShow = new(14, 5);

    public bool NeedToAskPermission() => false;
    public void RequestUserPermission() { }
    public PermissionStatus GetAuthorizationTrackingStatus() => PermissionStatus.DENIED;

    public Task<TimeSpan> WaitUntilPermissionPopupHandledOrTimeout(TimeSpan timeout) =>
        ((IUniqueAdsIDPermissionBridge)this).WaitForAnswer(timeout);
}
